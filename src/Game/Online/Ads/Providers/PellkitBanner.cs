/*
 * Passes only changes of Displayed on to the SDK, so a repeated Show or Hide does nothing there,
 * yet each Show still invokes its callback.
 */
using Velmoran.Services;

namespace Lumora.Online;

public sealed class PellkitBanner : IBannerProvider
{
    public bool Displayed { get; private set; }
    public bool IsAvailable => true;

    public void Show(Action? shown)
    {
        if (!Displayed)
        {
            Displayed = true;
            Pellkit.showBanner();
        }
        shown?.Invoke();
    }

    public void Hide()
    {
        if (!Displayed)
            return;
        Displayed = false;
        Pellkit.hideBanner();
    }
}
