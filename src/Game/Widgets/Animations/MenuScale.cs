namespace Lumora;

public sealed class MenuScaleParams : EasedParams;

/// <summary>Scales a panel up when it shows and down to nothing when it hides. When the panel is first activated, it is hidden, whatever was called
/// before.</summary>
public sealed class MenuScale : BaseUiAnimation
{
    [Stored] private MenuScaleParams _showParams = new();
    [Stored] private MenuScaleParams _hideParams = new();

    public MenuScaleParams ShowParams => _showParams;
    public MenuScaleParams HideParams => _hideParams;

    public override void Show() => Put(1);
    public override void Hide() => Put(0);
    public override Task DoShow(float delay) => After(delay, alive => Scale(1, _showParams, _showParams.Delay, alive));
    public override Task DoHide(float delay) => After(delay, alive => Scale(0, _hideParams, _hideParams.Delay, alive));
    public override Task DoShowWithoutDelay() => After(0, alive => Scale(1, _showParams, 0, alive));

    protected override void OnWake() => Transform.LocalScale = new(0, 0, 1);

    private void Put(float scale)
    {
        Transform.KillTweens();
        Transform.LocalScale = new(scale, scale, 1);
    }

    private Task Scale(float scale, MenuScaleParams settings, float delay, CancellationToken alive)
    {
        Transform.KillTweens();
        return Transform.DOScaleXY(scale, settings.Duration).After(delay).With(settings.Ease).Ended(alive);
    }
}
