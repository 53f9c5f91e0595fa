package br.com.vorn.vendas;

import android.Manifest;
import android.content.Context;
import android.content.pm.PackageManager;
import android.os.StatFs;
import android.telephony.TelephonyManager;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.io.File;

/** What no published plugin tells the page: free storage and the SIM card. */
@CapacitorPlugin(name = "VornNativo")
public class VornNativoPlugin extends Plugin {

    @PluginMethod
    public void espacoLivre(PluginCall call) {
        File pasta = getContext().getExternalFilesDir(null);
        if (pasta == null) pasta = getContext().getFilesDir();
        JSObject resposta = new JSObject();
        resposta.put("bytes", new StatFs(pasta.getPath()).getAvailableBytes());
        call.resolve(resposta);
    }

    /** The number comes only where the user has allowed it in the phone's settings: nobody is asked for it. */
    @PluginMethod
    public void chip(PluginCall call) {
        JSObject resposta = new JSObject();
        TelephonyManager telefonia = (TelephonyManager) getContext().getSystemService(Context.TELEPHONY_SERVICE);
        if (telefonia != null) {
            resposta.put("operadora", telefonia.getSimOperatorName());
            resposta.put("pais", telefonia.getSimCountryIso());
            int permissao = getContext().checkSelfPermission(Manifest.permission.READ_PHONE_NUMBERS);
            if (permissao == PackageManager.PERMISSION_GRANTED) resposta.put("numeroTelefone", telefonia.getLine1Number());
        }
        call.resolve(resposta);
    }
}
