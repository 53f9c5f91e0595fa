package br.com.vorn.vendas;

import android.os.Bundle;
import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {

    @Override
    public void onCreate(Bundle savedInstanceState) {
        registerPlugin(VornNativoPlugin.class);
        super.onCreate(savedInstanceState);
    }
}
