/*
 * Switches its object on or off through Put, at once or after a delay; the task of DoShow also
 * covers the punch.
 */
namespace Lumora;

/// <summary>Shows its object with a small punch, and hides it at once.</summary>
public sealed class NavigationItemPunchAnimation : BaseUiAnimation
{
    private Tween? _punch;

    public override void Show() => Put(true);
    public override void Hide() => Put(false);

    public override Task DoShow(float delay) => After(delay, alive =>
    {
        Show();
        return (_punch = Transform.Change(scale: 1.05f)).Ended(alive);
    });

    public override Task DoHide(float delay) => After(delay, _ =>
    {
        Hide();
        return Task.CompletedTask;
    });

    /// <summary>
    /// A punch cut short would leave the object enlarged, so the scale returns to 1 each time.
    /// </summary>
    private void Put(bool isShown)
    {
        _punch?.Kill();
        Transform.SetLocalScaleXY(1);
        Object.SetActive(isShown);
    }
}
