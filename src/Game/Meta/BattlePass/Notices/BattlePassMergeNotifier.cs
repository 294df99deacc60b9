namespace Lumora.Meta;

/// <summary>
/// A notice of a quest's progress. It slides in from the left, counts up, ticks the quest off when that is completed, and leaves. A tap on it opens
/// the club.
/// </summary>
public sealed class BattlePassMergeNotifier : Element, Velmoran.UI.IRecyclable
{
    public const string Key = nameof(BattlePassMergeNotifier);

    private const float ShowX = 1, HideX = -4.3f, Depth = -26;
    private const float ShowTime = 0.5f, HideTime = 0.4f, RestTime = 1;
    private const float IconSize = 0.9f;

    [Stored] private Image _icon = null!;
    [Stored] private Text _progressText = null!;
    /// <summary>Holds all that slides in.</summary>
    [Stored] private Transform _container = null!;
    [Stored] private Transform _check = null!;
    [Stored] private ParticleSystem _completeVFX = null!;
    [Stored] private BaseButton _button = null!;

    private bool _showInProgress;
    private Sequence? _sequence;
    private string _id = "";

    /// <summary>Raised when the notice has left the screen, with the quest's id.</summary>
    public event Action<string>? Hidden;

    public float ShowY { get; set; }

    /// <summary>Prepares the notice for a quest. Returns when its picture is loaded.</summary>
    public async Task Init(Transform parent, BattlePassTaskSaveData taskData)
    {
        Object.SetupToParent(parent.Object);
        Object.SetLayer(parent.Object.Layer, withChildren: true);
        _id = taskData.SaveId;
        _showInProgress = false;
        LocalPosition = new(0, 0, Depth);
        _container.SetLocalPositionX(HideX);
        _check.SetLocalScaleXY(0);
        _completeVFX.Stop(clear: true);

        var inUse = Alive;
        var icon = await BattlePassConfig.GetIcon(taskData, forWidget: true);
        if (inUse.IsCancellationRequested)
            return;
        _icon.Sprite = icon;
        if (icon != null)
            _icon.Size = icon.Size / icon.PixelsPerUnit * IconSize;
    }

    /// <summary>Slides the notice in and counts up. A notice that is still on its way or in sight goes on from where it is.</summary>
    public void Show(int oldProgress, int progress, int maxProgress)
    {
        var way = _showInProgress ? (ShowX - _container.LocalPosition.X) / (ShowX - HideX) : 1;
        SetY(ShowY);
        _sequence?.Kill();
        _showInProgress = true;
        _check.SetLocalScaleXY(0);
        _progressText.Transform.SetLocalScaleXY(1);
        Print(oldProgress, maxProgress);

        _sequence = new Sequence()
            .Append(_container.MoveLocalXTo(ShowX, ShowTime * MathF.Max(0, way)).With(Eases.OutBack))
            .Append(ChangeText(progress, maxProgress));
        if (progress >= maxProgress)
            _sequence.Append(Complete());
        _sequence
            .Interval(RestTime)
            .Append(_container.MoveLocalXTo(HideX, HideTime).With(Eases.InBack))
            .BindTo(this)
            .OnCompleted(() =>
            {
                _showInProgress = false;
                Hidden?.Invoke(_id);
            });
    }

    public void SetY(float y) => LocalPosition = LocalPosition with { Y = y };

    public void OnClick() => BasePopup.Open<BattlePassPopup>();

    protected override void OnWake() => _button.Click += OnClick;

    private void Print(int progress, int maxProgress) => _progressText.Value = $"{Math.Min(progress, maxProgress)}/{maxProgress}";

    private Sequence ChangeText(int progress, int maxProgress)
    {
        var text = _progressText.Transform;
        return new Sequence()
            .Append(text.DOScaleXY(1.2f, 0.35f).With(Eases.InOutBack))
            .Call(() => Print(progress, maxProgress))
            .Append(text.DOScaleXY(0.95f, 0.2f).With(Eases.InOutQuad))
            .Append(text.DOScaleXY(1, 0.3f).With(Eases.OutBack));
    }

    private Sequence Complete() => new Sequence()
        .Append(_progressText.Transform.DOScaleXY(0, 0.3f).With(Eases.InBack))
        .Append(_check.DOScaleXY(1, 0.3f).With(Eases.OutBack))
        .InsertCall(0.15, () =>
        {
            _completeVFX.Play();
            Sounds.Home.green_check_done.PlaySound();
        });
}
