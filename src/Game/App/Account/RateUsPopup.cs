using Lumora.Data;
using Lumora.Online;

namespace Lumora;

/// <summary>Asks the player for a rating. After a yes it never asks again, and opens the store's page if the settings name one.</summary>
public sealed class RateUsPopup : Popup
{
    [Stored] private ShinyButton _confirmButton = null!;
    [Stored] private ParticleSystem _particles = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        _confirmButton.Click += OnConfirmButtonClick;
    }

    protected override Task DoShow()
    {
        _particles.Play();
        _confirmButton.StartPunch(3);
        return base.DoShow();
    }

    protected override Task DoHide()
    {
        _confirmButton.StopPunch();
        _particles.Stop();
        return base.DoHide();
    }

    private void OnConfirmButtonClick()
    {
        if (ViewState != ViewState.Opened)
            return;
        RateUsDataManager.OnRateUsConfirmed();
        Pellkit.showCustomRateAppPopup(0);
        if (RateUsConfig.Links.GetValueOrDefault(SystemType.Android) is { Length: > 0 } page)
            Device.OpenAddress(page.Replace("{0}", Application.Name));
        Close();
    }
}
