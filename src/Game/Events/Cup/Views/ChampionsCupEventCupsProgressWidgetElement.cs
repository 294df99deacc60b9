namespace Lumora.Events;

/// <summary>The counter of cups at the edge of a board. A click on it opens the leaderboard.</summary>
public sealed class ChampionsCupEventCupsProgressWidgetElement : Element, IRecyclable, Velmoran.UI.ICreatable
{
    public const float ShowDuration = 0.3f, ProgressDuration = 0.1f, StayDuration = 0.9f;

    [Stored] private Transform _container = null!;
    [Stored] private Text _progressText = null!;
    /// <summary>
    /// The x position of the counter while it is hidden beyond the edge of the screen. When it is shown, its x position is the negative of this
    /// value.
    /// </summary>
    [Stored] private float _hiddenPositionX;
    [Stored] private SimpleUiButton _button = null!;
    [Stored] private Transform _vfxTargetTransform = null!;

    public Transform VfxTargetTransform => _vfxTargetTransform;
    /// <summary>
    /// The position to which won cups fly. It is the counter's final place, because the cups start to fly before the counter has slid in.
    /// </summary>
    public Vector3 VfxTarget => _vfxTargetTransform.Position + _container.Parent!.ToWorld(new(-_hiddenPositionX, 0, 0)) - _container.Parent.ToWorld(_container.LocalPosition with { Y = 0, Z = 0 });

    public void OnCreate()
    {
        _button.Click += OnButtonClicked;
        _container.SetLocalPositionX(_hiddenPositionX);
    }

    public Tween PlayShowAnimation()
    {
        var share = _container.Position.X.Clamp01();
        return _container.MoveLocalXTo(-_hiddenPositionX, ShowDuration * (-_hiddenPositionX + 2 * _hiddenPositionX * share)).With(Eases.OutCubic);
    }

    public Tween PlayProgressAnimation(int currentProgress, int targetProgress)
    {
        UpdateProgress(currentProgress);
        return new Sequence().Interval(StayDuration).Append(Tween.Progress(share => UpdateProgress(currentProgress + (int)MathF.Round((targetProgress - currentProgress) * share)), ProgressDuration));
    }

    public Tween PlayHideAnimation() => _container.MoveLocalXTo(_hiddenPositionX, ShowDuration).With(Eases.InCubic);

    public void UpdateProgress(int value) => _progressText.Value = $"{value}";

    private void OnButtonClicked() => PopupManager.Open<ChampionsCupEventLeaderboardPopup>(null, closeLast: false);
}
