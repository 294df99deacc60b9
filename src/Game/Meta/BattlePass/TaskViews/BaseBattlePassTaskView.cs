namespace Lumora.Meta;

/// <summary>One quest of the club as a card: in the club itself, among the new ones and among the finished ones.</summary>
public abstract class BaseBattlePassTaskView : ListElement, Velmoran.UI.IReleasable
{
    /// <summary>A thing is drawn with more air round it than the other pictures.</summary>
    private const float TokenSize = 1.12f;

    [Stored] private Image _icon = null!;
    /// <summary>Otherwise its template has a picture of its own.</summary>
    [Stored] private bool _updateIcon;
    [Stored] private Text _description = null!;
    [Stored] private Text _rewardAmount = null!;
    [Stored] private SceneObject _check = null!;
    [Stored] private AnimationsSet _animations = null!;
    [Stored] private FadeGroup _fadeGroup = null!;
    [Stored] private Image _progress = null!;
    [Stored] private Text _progressText = null!;
    [Stored] private SceneObject? _timerObject;
    [Stored] private Text? _timerText;

    private readonly CountdownLabel _countdown = new();

    public BattlePassTaskSaveData Data { get; private set; } = null!;
    public BattlePassTaskType Type => Data.TaskType;
    public FadeGroup FadeGroup => _fadeGroup;

    protected Image Icon => _icon;
    /// <summary>Whether it may show as done once it is.</summary>
    protected virtual bool CanBeCompleted => true;

    /// <summary>The card's name for the recycler.</summary>
    public static string KeyOf(BattlePassTaskType type) => $"BattlePass{type}TaskView";

    /// <summary>For one that is in the season's record. Its picture may come later.</summary>
    public static async Task<BaseBattlePassTaskView?> Create(BattlePassTaskSaveData task, int layer)
    {
        if (BattlePassDataManager.TasksData?.Progresses.TryGetValue(task.SaveId, out var progress) != true || progress is null)
            return null;
        var view = await AddressableRecycler.Get<BaseBattlePassTaskView>(KeyOf(task.TaskType));
        view?.Init(task, progress, layer).Forget();
        return view;
    }

    /// <summary>Done when its picture is there. All else can be seen at once.</summary>
    public virtual Task Init(BattlePassTaskSaveData data, BattlePassTaskProgressData progressData, int layer)
    {
        _countdown.Leave();
        Data = data;
        Object.SetLayer(layer, withChildren: true);
        Scale = Vector3.One;
        _animations.Show();

        var isDone = progressData.IsCompleted && CanBeCompleted;
        _check.SetActive(isDone);
        if (_timerObject != null)
            ShowTimeLeft(isDone ? null : BattlePassDataManager.GetTimer(data.TaskType));

        var shown = Math.Min(progressData.Progress, data.Condition);
        _description.Value = data.GetTaskDescription();
        _rewardAmount.Value = $"+{data.Reward}";
        _progressText.Value = $"{shown}/{data.Condition}";
        _progress.FillAmount = data.Condition > 0 ? (float)shown / data.Condition : 1;
        return _updateIcon ? LoadIcon(data) : Task.CompletedTask;
    }

    public virtual void OnReleased()
    {
        _countdown.Leave();
        Scale = Vector3.One;
    }

    protected override void OnDestroy() => _countdown.Leave();

    private async Task LoadIcon(BattlePassTaskSaveData data)
    {
        // The picture of the card's last quest must not stand beside the new one's words.
        _icon.Sprite = null;
        var inUse = Alive;
        var icon = await BattlePassConfig.GetIcon(data, forWidget: false);
        if (inUse.IsCancellationRequested || Data != data || icon == null)
            return;
        _icon.Sprite = icon;
        _icon.Size = icon.Size / icon.PixelsPerUnit * (data.TicketType == BattlePassTaskTicketType.SpawnToken ? TokenSize : 1);
    }

    private void ShowTimeLeft(Timer? timer)
    {
        _timerObject!.SetActive(timer is not null);
        _countdown.Follow(timer, _timerText!);
    }
}
