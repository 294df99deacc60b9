namespace Lumora.Meta;

/// <summary>The card of one of the club's quests, in the club itself and in the views that list new and completed quests.</summary>
public abstract class BaseBattlePassTaskView : ListElement, Velmoran.UI.IReleasable
{
    /// <summary>The scale of a token's picture, which has a wider margin than the other icons.</summary>
    private const float TokenSize = 1.12f;

    [Stored] private Image _icon = null!;
    /// <summary>Whether the card shows an icon of the quest. Otherwise its template has a fixed picture.</summary>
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
    /// <summary>Whether the card may show its quest as completed.</summary>
    protected virtual bool CanBeCompleted => true;

    /// <summary>The name of the card for that type of quest, by which the recycler finds it.</summary>
    public static string KeyOf(BattlePassTaskType type) => $"BattlePass{type}TaskView";

    /// <summary>Makes the card of a quest, whose picture may appear later. Returns null for a quest that the season's record does not have.</summary>
    public static async Task<BaseBattlePassTaskView?> Create(BattlePassTaskSaveData task, int layer)
    {
        if (BattlePassDataManager.TasksData?.Progresses.TryGetValue(task.SaveId, out var progress) != true || progress is null)
            return null;
        var view = await AddressableRecycler.Get<BaseBattlePassTaskView>(KeyOf(task.TaskType));
        view?.Init(task, progress, layer).Forget();
        return view;
    }

    /// <summary>Shows a quest on the card. Returns when its picture is loaded; all else can be seen at once.</summary>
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
        // The picture of the card's last quest must not stand beside the text of the new one.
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
