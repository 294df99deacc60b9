/*
 * Introduces the gift marathon and records that it did so as soon as it starts to open. Its button
 * then opens the marathon's popup in its place.
 */
namespace Lumora.Shop;

/// <summary>Explains the gift marathon once, and leads to it.</summary>
public sealed class GiftMarathonTutorPopup : Popup
{
    [Stored] private PopupHeroine _nolaAnimation = null!;
    [Stored] private ShinyAnimatedButton _button = null!;

    public ShinyAnimatedButton Button => _button;

    protected override void OnCreate()
    {
        base.OnCreate();
        _button.Click += ButtonOnClick;
    }

    protected override Task OnBeforeOpenStartAsync(ViewParam? param) => _nolaAnimation.Dress();

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        // Saved on opening and not on the tap, so CanOpenTutorialPopup turns false even if the
        // player leaves without using the button.
        GiftMarathonDataManager.OnTutorialPopupOpened();
        _nolaAnimation.Appear();
        _button.StartPunch(3);
    }

    protected override void OnCloseStart()
    {
        base.OnCloseStart();
        _button.StopPunch();
        _nolaAnimation.Hide();
    }

    private void ButtonOnClick()
    {
        // Taps while the popup is opening or closing are ignored.
        if (ViewState != ViewState.Opened)
            return;
        // The marathon may have ended while this popup was open; then it only closes.
        if (GiftMarathonDataManager.InProgress)
            Open<GiftMarathonPopup>(new PurchaseViewParam { IsUserCaused = false }, closeLast: true);
        else
            Close();
    }
}
