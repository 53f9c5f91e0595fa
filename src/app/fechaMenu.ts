/** Closes the side menu; false when there was none to close. One that still slides in obeys only once it stands. */
export async function fechaMenu(): Promise<boolean> {
  const menu = document.querySelector('ion-menu')
  if (!menu?.classList.contains('show-menu')) return false
  if (!(await menu.isOpen())) {
    await new Promise((resolve) => {
      for (const fim of ['ionDidOpen', 'ionDidClose']) menu.addEventListener(fim, resolve, { once: true })
    })
  }
  return menu.close()
}
