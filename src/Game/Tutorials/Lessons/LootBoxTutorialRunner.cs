/*
 * Leads the player through opening a chest and skipping its timer without paying. In the linear
 * flow a first step gets the chest out of the gifts if none is on the board. StartOpeningStep then
 * brings the chest to the point where its timer runs and hands it over in _tokenWrapper, and
 * SkipTimerStep ends the wait. Null in that field means there is nothing to skip. The lesson tries
 * to start whenever a chest changes state, and board clicks are locked while it runs.
 */
using Lumora.Data;
using Lumora.Localization;
using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>The lesson about the first chest: the player opens it, and skips the wait for nothing.</summary>
public sealed class LootBoxTutorialRunner : BoardTutorialRunner
{
    private sealed class SpawnFromRewardBlockStep(LootBoxTutorialRunner lesson) : BoardStep(lesson)
    {
        protected override async Task Teach()
        {
            if (lesson.FindLootBox() is not null || !lesson.HasAnyLootBoxesRewardsBlock() || Board.GetMechanics<TasksMechanics>() is not { RewardsBlock: { } block, TaskList: var strip })
                return;
            // Cannot be null, because HasAnyLootBoxesRewardsBlock has just found a chest in the
            // same list.
            var reward = Gifts.Find(IsLootBox)!;
            RewardsDataManager.MoveTokenToTop(reward.TokenType, reward.TokenLevel);
            // The block has to be refreshed after the reorder, or it would go on showing the old
            // top gift.
            block.UpdateRewards();
            await strip.ScrollTo(block).WaitAsync(WhileRunning);

            // The chest arrives in two stages: its data is placed, then its token lands in a cell.
            // Once it is placed only the landing ends the wait below, so a chest that takes the
            // last free cell does not end it early. Before that, a full board or a vanished block
            // does.
            TokenData? placed = null;
            var hasLanded = false;
            // Both listeners are added before the speech, so a chest taken while Zudo is still
            // talking is not missed.
            TaskRewardsBlock.TokenSpawned += OnPlaced;
            Board.Grid.Spawned += OnLanded;
            // Removes the listeners if the lesson is cancelled during an await. On the normal path
            // StopListening is called directly; removing a handler that is already gone does
            // nothing.
            using var listening = WhileRunning.Register(StopListening);
            await Speak(Texts.MessageBox.Tutorials.SpawnLootBox, Vector3.Zero);
            block.RecalculateBounds();
            TutorialMask.ShowAround(block.Bounds).Forget();
            TutorialHand.DoPointTo(block).Forget();
            TutorialHighLight.Highlight(block);
            // Generators are given before the chest, so the wait goes on until the chest itself has landed.
            await Wait.Until(() => hasLanded || (placed is null && (block == null || !Board.Grid.HasFree())), WhileRunning);
            StopListening();
            // OnPlaced has already ended the pointing if the chest came. This covers a wait that
            // ended without it.
            if (placed is null)
                EndPointing();

            void OnPlaced(TokenData token)
            {
                if (token.Type != TokenType.LootBox)
                    return;
                placed = token;
                Analytics.AutoIncrementStep(TutorialStepName.Merge_collect_reward_collect_click);
                EndPointing();
            }

            // A generator that lands first is ignored, since placed is still null or differs from
            // the token in its cell. Once true, the flag stays true for later landings.
            void OnLanded(Cell cell) => hasLanded |= placed is not null && cell.TokenWrapper?.TokenData == placed;

            void StopListening()
            {
                TaskRewardsBlock.TokenSpawned -= OnPlaced;
                Board.Grid.Spawned -= OnLanded;
            }
        }

        private static void EndPointing()
        {
            StopPointing();
            TutorialMask.Hide().Forget();
        }
    }

    private sealed class StartOpeningStep(LootBoxTutorialRunner lesson) : BoardStep(lesson)
    {
        protected override async Task Teach()
        {
            // Clears the chest of an earlier run, so that an early return here makes SkipTimerStep
            // do nothing.
            lesson._tokenWrapper = null;
            if (lesson.FindLootBox() is not { Token: TokenLootBox { State: LootBoxTokenState.Default or LootBoxTokenState.Opening } box } holder)
                return;
            if (!box.CanOpen)
            {
                // The player has already begun to open the chest, so the lesson only shows how to skip the wait.
                HoldInPlace(holder);
                await Board.Grid.ShowRow(holder.J).WaitAsync(WhileRunning);
                Board.SelectedToken = holder;
                lesson._tokenWrapper = holder;
                return;
            }
            if (!await AskForTap(holder, Texts.MessageBox.Tutorials.AhaLootBox))
                return;
            lesson._tokenWrapper = holder;
            Analytics.Step(TutorialStepName.Merge_lootbox_token_lootbox_selected);
            await Speak(Texts.MessageBox.Tutorials.WhaaItsClosed, MentorPlace.Above(holder));
            var button = Board.InfoPanel.Button;
            await ShowButton(button);
            PointAt(button, () =>
            {
                Analytics.Step(TutorialStepName.Merge_lootbox_button_open_clicked);
                StopPointing();
            });
            // Waits for the chest itself to change, not for the click, so the next step finds the
            // timer started.
            await Wait.Until(() => !box.CanOpen, WhileRunning);
        }
    }

    private sealed class SkipTimerStep(LootBoxTutorialRunner lesson) : BoardStep(lesson)
    {
        protected override async Task Teach()
        {
            if (lesson._tokenWrapper is not { Token: TokenLootBox box } holder)
                return;
            await OfferForFree(holder, Texts.MessageBox.Tutorials.ATimerCmonLets, () => box.State == LootBoxTokenState.Opening);
            Analytics.Step(TutorialStepName.Merge_lootbox_button_skip_clicked);
            box.SkipTimer(fromAds: false);
        }
    }

    private static readonly AnalyticsHelper Analytics = new(TutorialName.Merge_lootbox);

    private TokenWrapper? _tokenWrapper;

    public override TutorialId Id => TutorialId.LootBox;
    public override TutorialQueue Queue { get; } = [];

    protected override bool IsDue => HasAnyLootBoxes() || HasAnyLootBoxesRewardsBlock();

    // Only one chest can be opened at a time. It may be this one, if a quick double tap has begun to open it.
    protected override bool CanBegin => FindLootBox() is { } holder
        ? !Board.MergeDataManager.LootBoxOpenInProgress || holder.Token is TokenLootBox { State: LootBoxTokenState.Opening }
        : HasAnyLootBoxesRewardsBlock() && Board.Grid.HasFree();

    private static List<RewardConfig.TokenConfig> Gifts => RewardsDataManager.Rewards;

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        // Matches HasAnyLootBoxesRewardsBlock, which is false outside the linear flow. The step
        // must come first, because the next one needs a chest on the grid.
        if (ConstantsConfig.IsLinearFlow)
            Queue.Add(new SpawnFromRewardBlockStep(this));
        Queue.Add(new StartOpeningStep(this), new SkipTimerStep(this));
        Subscribe();
    }

    public override void Subscribe()
    {
        base.Subscribe();
        // CanBegin refuses while another chest is being opened, so a change of state is the moment
        // to try again.
        TokenLootBox.StaticStateChanged += TryStart;
    }

    public override void Unsubscribe()
    {
        TokenLootBox.StaticStateChanged -= TryStart;
        base.Unsubscribe();
    }

    public override void OnStarted()
    {
        base.OnStarted();
        Analytics.Step(TutorialStepName.Merge_lootbox_triggered);
        // A second tap on the chest would open it, and the lesson's next tap would then pay in gems.
        var board = Board;
        Allow(false);
        // Lifts the lock when the lesson's token is cancelled, so it does not depend on the steps
        // reaching their end. The local keeps hold of the board that was locked, and the same one
        // is unlocked.
        WhileRunning.Register(() => Allow(true));

        void Allow(bool isAllowed)
        {
            board.SetClickEnabled(isAllowed);
            board.InfoPanel.TogglePunchPermission(isAllowed);
        }
    }

    public override void OnCompleted()
    {
        base.OnCompleted();
        Analytics.Step(TutorialStepName.Merge_lootbox_completed);
    }

    protected override bool Concerns(TokenWrapper holder) => holder.TokenData.Type == TokenType.LootBox;

    private static bool IsLootBox(RewardConfig.TokenConfig reward) => reward.TokenType == TokenType.LootBox;

    private bool HasAnyLootBoxes() => Board.MergeDataManager.FindAny(static token => token.Type == TokenType.LootBox) is not null;
    /// <summary>
    /// A chest among the gifts counts only if the merge data has a free place for it.
    /// </summary>
    private bool HasAnyLootBoxesRewardsBlock() => ConstantsConfig.IsLinearFlow && Gifts.Exists(IsLootBox) && Board.MergeDataManager.HasFree;

    /// <summary>A chest that is not open yet, preferably the one that is being opened. Null if there is none.</summary>
    private TokenWrapper? FindLootBox()
    {
        var boxes = Board.Grid.FindAll(static token => token.Type == TokenType.LootBox).FindAll(static holder => holder.Token is TokenLootBox { State: not LootBoxTokenState.Opened });
        // With one chest opening and two untouched, the opening one is taken, because an untouched
        // one could not be opened meanwhile. If none is opening, the choice is random.
        return boxes.Find(static holder => holder.Token is TokenLootBox { State: LootBoxTokenState.Opening }) ?? boxes.Random();
    }
}
