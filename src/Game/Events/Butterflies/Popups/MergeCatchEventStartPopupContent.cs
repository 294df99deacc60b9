/*
 * Runs the begin button's punch effect and passes its clicks on through BeginClicked, to which the
 * start popup responds by closing and opening the merge page.
 */
namespace Lumora.Events;

public sealed class MergeCatchEventStartPopupContent : MergeCatchEventPopupContent
{
    private const float PunchDelay = 3;

    [Stored] private ShinyButton _beginButton = null!;

    public event Action? BeginClicked;

    public ShinyButton BeginButton => _beginButton;

    public override void OnOpenStart(ViewParam? param)
    {
        base.OnOpenStart(param);
        _beginButton.StartPunch(PunchDelay);
        _beginButton.Click += OnBeginClicked;
    }

    public override void OnCloseStart()
    {
        base.OnCloseStart();
        // Clicks stop counting when closing starts, while the punch goes on until OnCloseComplete.
        _beginButton.Click -= OnBeginClicked;
    }

    public override void OnCloseComplete() => _beginButton.StopPunch();

    private void OnBeginClicked() => BeginClicked.Raise();
}
