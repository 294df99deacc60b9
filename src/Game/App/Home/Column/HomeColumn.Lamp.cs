namespace Lumora;

// The lamp holds the one thing that matters now.
public sealed partial class HomeColumn
{
    private const float LampX = 2.2f, LampFoot = 3.13f, HalfLamp = 2.125f, ScaleInLamp = 2.4f / PictureWidth;
    private const float BreathTime = 1.2f;
    /// <summary>Two punches of "Play" and their rests. The lamp acts in every second rest.</summary>
    private const float ActDelay = MainPage.PunchDelay + 1.8f, ActPause = 6.8f;

    [Stored] private Transform _lamp = null!, _lampPlace = null!, _glow = null!;
    [Stored] private BaseUiAnimation _lampAnimation = null!;
    [Stored] private SceneObject _lampPlate = null!;

    private Entry? _lit;
    private bool _isLampShown;
    private Tween? _breath;

    /// <summary>What stands in the lamp.</summary>
    public ListElement? Lit => _lit?.Button;

    private Punch Act => field ??= new(this, [_lampPlace]);

    /// <summary>Begins together with the punches of "Play", and never moves at the same time.</summary>
    public void StartActing() => Act.Repeat(ActDelay, ActPause, max: 1.08f);

    /// <summary>It stays until it ends. Then the lamp goes to the one that ends first of the others. With missions, "Go" has the lamp's place.</summary>
    private void Light(bool animated)
    {
        if (!IsUpwards)
            _lit = null;
        else if (_lit == null || !_entries.Contains(_lit))
            _lit = _entries.Where(static entry => entry.Rank.MayTakeLamp && !entry.IsLeaving).OrderBy(static entry => !entry.Rank.IsUrgent).ThenBy(static entry => entry.Rank.End).FirstOrDefault();
        var scale = float.Lerp(1, 0.92f, LowScreen.Share);
        _lamp.LocalPosition = new(LampX, LampFoot + HalfLamp * scale, _lamp.LocalPosition.Z);
        _lamp.SetLocalScaleXY(scale);
        if (_lit != null)
            Place(_lit, _lampPlace, default, isShown: true, ScaleInLamp, animated);
        ShowLamp(Lit != null, animated: true);
    }

    private void ShowLamp(bool isShown, bool animated)
    {
        if (isShown == _isLampShown)
            return;
        _isLampShown = isShown;
        _lampAnimation.Switch(isShown, animated);
        _breath?.Kill();
        if (isShown)
            _breath = Tween.Progress(share => _glow.Opacity = float.Lerp(0.65f, 1, share), BreathTime).With(Eases.InOutSine).Loop(-1, LoopKind.Yoyo).EndWith(_glow);
    }

    /// <summary>Only there it moves. The column keeps still.</summary>
    private void SetInLamp(ListElement button, bool isInLamp)
    {
        var feet = button.AllBelow<ColumnFoot>(true);
        foreach (var foot in feet)
            foot.SetInLamp(isInLamp);
        if (isInLamp)
            _lampPlate.SetActive(feet.Any());
        foreach (var figure in button.AllBelow<SkeletonAnimation>(true))
            if (figure.Object.GetInParents<ItemNotificationView>() == null)
                figure.Enabled = isInLamp;
    }
}
