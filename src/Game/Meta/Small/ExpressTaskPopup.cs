/*
 * The button punches from the moment opening starts until closing has completed, so it also moves
 * during both of the popup's transitions.
 */
namespace Lumora.Meta;

/// <summary>Announces a rush order.</summary>
public sealed class ExpressTaskPopup : Popup
{
    [Stored] private ShinyButton _shinyButton = null!;

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        _shinyButton.StartPunch(3);
    }

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        _shinyButton.StopPunch();
    }
}
