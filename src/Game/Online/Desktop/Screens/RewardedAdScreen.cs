using System.Globalization;

namespace Lumora.Online;

/// <summary>
/// The screen that a desktop shows in place of a rewarded video. It counts down to the reward, and shows that it has been earned until it is closed.
/// </summary>
public sealed class RewardedAdScreen : AdScreen
{
    public const float Seconds = 5;

    [Stored] private Image _ring = null!;
    [Stored] private Text _secondsLeft = null!;
    [Stored] private SceneObject _waiting = null!;
    [Stored] private SceneObject _earned = null!;

    private int _shownSeconds;

    protected override bool Outcome => IsWatchedToTheEnd;

    private bool IsWatchedToTheEnd => Age >= Seconds;

    protected override void OnWake()
    {
        base.OnWake();
        ShowTimeLeft();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        ShowTimeLeft();
    }

    private void ShowTimeLeft()
    {
        _waiting.SetActive(!IsWatchedToTheEnd);
        _earned.SetActive(IsWatchedToTheEnd);
        _ring.FillAmount = MathF.Min(Age / Seconds, 1);
        var left = (int)MathF.Max(0, MathF.Ceiling(Seconds - Age));
        if (left != _shownSeconds)
            _secondsLeft.Value = (_shownSeconds = left).ToString(CultureInfo.InvariantCulture);
    }
}
