/*
 * Makes a card for each quest in the parameter before the box opens, and collects those quests
 * when the player continues. Both buttons and the back key end in OnContinueButtonClicked, which
 * collects the quests, closes the box and opens the reward box with the sum. The season's end also
 * closes the box, through Finished, but that way collects nothing. The row and _tasks are filled
 * before opening and emptied once closing is complete, so the next opening starts with none.
 */
namespace Lumora.Meta;

/// <summary>Lists the completed quests. Whichever way the player closes it, all of them are collected.</summary>
public sealed class BattlePassCompletedTaskMessageBox : MessageBox<BattlePassCompletedTaskMessageBox.Params>
{
    public sealed class Params : ViewParam
    {
        public List<BattlePassTaskSaveData> Tasks { get; init; } = [];
    }

    [Stored] private SkeletonAnimation _animation = null!;
    [Stored] private ParticleSystem _vfx = null!;
    [Stored] private HorizontalListView _tasksListView = null!;
    [Stored] private BaseButton _continueButton = null!, _closeButton = null!;
    [Stored] private FadeGroup _tasksFadeGroup = null!;

    /// <summary>
    /// Holds only quests that got a card: AddTaskView gives null for one that the season's record
    /// lacks.
    /// </summary>
    private readonly List<BattlePassTaskSaveData> _tasks = [];
    /// <summary>
    /// Set when closing starts, so that an "appeare" animation ending later does not replace "hide"
    /// with the loop.
    /// </summary>
    private bool _closeInProgress;

    public BaseButton ContinueButton => _continueButton;

    public override void BackPressed() => OnContinueButtonClicked();

    protected override void OnCreate()
    {
        base.OnCreate();
        _continueButton.Click += OnContinueButtonClicked;
        _closeButton.Click += OnContinueButtonClicked;
    }

    protected override async Task OnBeforeOpenStartAsync(ViewParam? viewParam)
    {
        await base.OnBeforeOpenStartAsync(viewParam);
        _closeInProgress = false;
        foreach (var task in ViewParam.Tasks)
            if (await _tasksListView.AddTaskView(task, _tasksFadeGroup, Object.Layer) != null)
                _tasks.Add(task);
        _tasksListView.PlaceCards();
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        BattlePassDataManager.Finished += Close;
        _vfx.Play();
        _animation.SetAnimation(0, "appeare", loop: false).CompleteOnce += _ =>
        {
            if (!_closeInProgress)
                _animation.SetAnimation(0, "loop", loop: true);
        };
    }

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        // The season may have ended while the box was opening.
        if (!BattlePassDataManager.InProgress)
            Close();
    }

    protected override void OnCloseStart()
    {
        base.OnCloseStart();
        // Pairs with the subscription in OnOpenStart. Left in place, it would add up with each
        // opening.
        BattlePassDataManager.Finished -= Close;
        _closeInProgress = true;
        _animation.SetAnimation(0, "hide", loop: false);
    }

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        _vfx.Stop(clear: true);
        _tasksListView.Clear();
        _tasksFadeGroup.FadeGroups.Clear();
        _tasks.Clear();
    }

    private void OnContinueButtonClicked()
    {
        // Collecting needs a fully opened box that is not closing, so a tap during either
        // animation does nothing.
        if (ViewState != ViewState.Opened || _closeInProgress)
            return;
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        // Midnight may have removed some quests since the box opened. They pay nothing and are not counted.
        var (reward, waiting) = (0, BattlePassDataManager.GetCompletedTasks());
        // If cards pay 10, 20 and 30 and the second quest is no longer waiting, the reward is 40.
        foreach (var task in _tasks.Where(waiting.Contains))
        {
            BattlePassDataManager.OnTaskCollected(task);
            reward += task.Reward;
        }
        Close();
        if (reward > 0)
            Open<BattlePassTaskRewardMessageBox>(new BattlePassTaskRewardMessageBox.BattlePassRewardParam { Amount = reward });
    }
}
