namespace Lumora.Meta;

/// <summary>Shows the quests that can be done now, once in a run of the game, after a block of quests was renewed.</summary>
public sealed class BattlePassAvailableTasksPopup : Popup
{
    /// <summary>The step in depth from card to card. Each lies nearer than the one before.</summary>
    private const float TasksOffset = -0.5f;

    [Stored] private SkeletonAnimation _animation = null!;
    [Stored] private ParticleSystem _vfx = null!;
    [Stored] private HorizontalListView _tasksListView = null!;
    [Stored] private ShinyButton _button = null!;
    [Stored] private FadeGroup _tasksFadeGroup = null!;

    private bool _closeInProgress;

    /// <summary>Whether the new quests were shown in this run of the game.</summary>
    public static bool WasShown { get; private set; }

    public ShinyButton Button => _button;

    /// <summary>Notes that the new quests were shown. The popup of a season's start calls this too, because it leads to the same quests.</summary>
    public static void OnPopupShown()
    {
        WasShown = true;
        BattlePassDataManager.UpdateShowTasksFlag(false);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _button.Click += OnButtonClicked;
    }

    protected override async Task OnBeforeOpenStartAsync(ViewParam? viewParam)
    {
        await base.OnBeforeOpenStartAsync(viewParam);
        foreach (var task in BattlePassDataManager.GetAvailableTasks())
            if (await _tasksListView.AddTaskView(task, _tasksFadeGroup, Object.Layer) is { } view)
                view.LocalPosition = view.LocalPosition with { Z = (_tasksListView.Count - 1) * TasksOffset - 0.1f };
        _tasksListView.PlaceCards();
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        BattlePassDataManager.Finished += Close;
        _vfx.Play();
        _closeInProgress = false;
        _animation.SetAnimation(0, "appeare", loop: false).CompleteOnce += _ =>
        {
            if (!_closeInProgress)
                _animation.SetAnimation(0, "loop", loop: true);
        };
        OnPopupShown();
    }

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        _button.StartPunch(3);
        if (!BattlePassDataManager.InProgress)
            Close();
    }

    protected override void OnCloseStart()
    {
        base.OnCloseStart();
        BattlePassDataManager.Finished -= Close;
        _closeInProgress = true;
        _animation.SetAnimation(0, "hide", loop: false);
        _button.StopPunch();
    }

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        _tasksListView.Clear();
        _tasksFadeGroup.FadeGroups.Clear();
        _vfx.Stop(clear: true);
    }

    private void OnButtonClicked()
    {
        if (ViewState != ViewState.Opened)
            return;
        CloseLast();
        Open<BattlePassPopup>();
    }
}
