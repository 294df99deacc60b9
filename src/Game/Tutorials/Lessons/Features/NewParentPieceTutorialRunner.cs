/*
 * Watches for one particular piece among the rewards of the rooms, then has Zudo lead the player
 * to the board. If the rooms' progress already covers that reward, Prepare only reports the steps
 * and skips the lesson. Otherwise a token goes straight to StartInTime, while a room's box first
 * goes through the closing of the loot popup and then the main page or the next room. StartInTime
 * waits for a free screen and starts the single step, or skips if the player is on the board by
 * then.
 */
using Lumora.House;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>The lesson about the first piece of a generator, which a room has paid: Zudo leads from there to the board.</summary>
public sealed class NewParentPieceTutorialRunner : TutorialRunner
{
    public struct TargetTokenInfo
    {
        public TokenType TokenType;
        public int TokenLevel;
    }

    private sealed class GoToMergeStep(NewParentPieceTutorialRunner lesson) : HomeStep(lesson.Id, lesson.Analytics, Person.Zudo)
    {
        /// <summary>
        /// Read when the step is constructed, so the step can only be made once the stored token is
        /// known. PrepareWithRooms does that.
        /// </summary>
        private readonly string _target = $"{lesson._targetToken.TokenType}";

        /// <summary>Whether the player is already on the main page when the step begins.</summary>
        public bool BeginsAtHome { get; set; }

        public override void Prepare()
        {
            OnStarted();
            HoldOffersBack();
            Lead().Forget();
        }

        private async Task Lead()
        {
            await UntilCalm();
            Report(TutorialStepName.NewParentPiece_zudo_msg_showed(_target));
            await TellAndWait(Texts.MessageBox.Tutorials.YouveGotSome, ChatEmotion.Happy, new(0, 2, 0), TutorialStepName.NewParentPiece_zudo_msg_clicked(_target));
            if (!BeginsAtHome)
                await AwaitWayHome(TutorialStepName.NewParentPiece_button_home_click(_target));
            // The main page is looked up only now, as a player who began in a room has just
            // arrived there. The step completes on the press and does not wait for the board.
            await AwaitPress(Home.PlayButton, TutorialStepName.NewParentPiece_button_play_click(_target));
            Report(TutorialStepName.NewParentPiece_completed(_target));
            OnCompleted();
        }
    }

    /// <summary>
    /// The lesson's identity comes from stored data together with its piece, so the class itself is
    /// tied to no single generator.
    /// </summary>
    [Stored] private TutorialId _id;
    /// <summary>The piece of the generator that starts the lesson.</summary>
    [Stored] private TargetTokenInfo _targetToken;

    /// <summary>
    /// Null until PrepareWithRooms has found the reward unclaimed. StartInTime relies on it, and is
    /// reached only through the subscriptions made after that.
    /// </summary>
    private GoToMergeStep _tutorialStep = null!;

    public override TutorialId Id => _id;
    public override TutorialQueue Queue { get; } = [];

    /// <summary>
    /// Created on first use, because the name depends on the stored token.
    /// </summary>
    private AnalyticsHelper Analytics => field ??= new(TutorialName.NewParentPiece(_targetToken.TokenType));

    public override void Prepare()
    {
        if (!IsCompleted)
            PrepareWithRooms().Forget();
    }

    public override void Subscribe() => HouseDataManager.RewardCollected += BaseDecorationTaskOnCompleted;

    /// <summary>
    /// Removes the handlers of all stages, whichever are attached; removing one that is not
    /// attached does nothing.
    /// </summary>
    public override void Unsubscribe()
    {
        HouseDataManager.RewardCollected -= BaseDecorationTaskOnCompleted;
        BasePopup.CloseComplete -= OnPopupClosed;
        BasePage.OpenComplete -= OnPageOpened;
        RoomManager.RoomUnlocked -= OnRoomUnlocked;
    }

    private async Task PrepareWithRooms()
    {
        // Room and progress are read right after this. The wait is bound to the game, as the
        // lesson itself is not running yet.
        await Wait.Until(static () => RoomManager.Initialized, Game.Running);
        if (IsRewardAlreadyClaimed())
        {
            var target = $"{_targetToken.TokenType}";
            // Reports every step in its order, as if the lesson had been played, before it is
            // skipped.
            foreach (var step in (Func<string, string>[])
                [
                    TutorialStepName.NewParentPiece_zudo_msg_showed, TutorialStepName.NewParentPiece_zudo_msg_clicked, TutorialStepName.NewParentPiece_button_home_click,
                    TutorialStepName.NewParentPiece_button_play_click, TutorialStepName.NewParentPiece_completed,
                ])
                Analytics.Step(step(target));
            OnSkip();
            return;
        }
        _tutorialStep = new(this);
        Queue.Add(_tutorialStep);
        Subscribe();
    }

    private bool IsTargetReward(TokenReward reward) => IsTarget(reward.Type, reward.Level);
    /// <summary>
    /// A box counts if at least one of its drops is the piece. An unknown box gives null, which
    /// compares as false.
    /// </summary>
    private bool IsTargetReward(RoomReward reward) => TokensConfig.FindCustomRoomBox(reward.LootId)?.Drop.Any(drop => IsTarget(drop.Type, drop.Level)) == true;
    /// <summary>
    /// Picks the overload by the reward's actual kind. Rewards that are neither a token nor a box
    /// do not match.
    /// </summary>
    private bool IsTargetReward(BaseReward reward) => reward is TokenReward token ? IsTargetReward(token) : reward is RoomReward box && IsTargetReward(box);
    private bool IsTarget(TokenType type, int level) => type == _targetToken.TokenType && level == _targetToken.TokenLevel;

    private bool IsRewardAlreadyClaimed()
    {
        var room = RoomManager.CurrentRoom;
        // Looks one room back as well, since the piece may have been paid by the room before the
        // current one. The placeholder and the default room are not asked for a previous room.
        return (room is not (Room.Placeholder or RoomManager.DefaultRoom) && IsRewardAlreadyClaimed(room.GetPreviousRoom())) || IsRewardAlreadyClaimed(room);
    }

    /// <summary>
    /// A reward is claimed once the room's progress has reached its own: one at progress 3 counts
    /// at 3 or 4, but not at 2. A room without rewards counts as unclaimed.
    /// </summary>
    private bool IsRewardAlreadyClaimed(Room room) =>
        (room.Rewards() ?? []).Any(reward => reward is not null && reward.Progress <= HouseDataManager.RoomProgress(room) && IsTargetReward(reward));

    private void BaseDecorationTaskOnCompleted(BaseReward reward)
    {
        if (!IsTargetReward(reward))
            return;
        // Must come before the next handler is added, because Unsubscribe would remove that one
        // too.
        Unsubscribe();
        // A finished room pays with a box, after which the game leads home by itself.
        if (reward is RoomReward)
            BasePopup.CloseComplete += OnPopupClosed;
        else
            StartInTime().Forget();
    }

    private void OnPopupClosed(BasePopup popup)
    {
        if (popup is not LootBoxPopup)
            return;
        BasePopup.CloseComplete -= OnPopupClosed;
        // From here either event can lead on: the main page opening, or the next room being
        // unlocked.
        BasePage.OpenComplete += OnPageOpened;
        RoomManager.RoomUnlocked += OnRoomUnlocked;
    }

    /// <summary>
    /// Other pages are ignored. So is a main page on which a room is still to be unlocked: the
    /// subscriptions stay, and OnRoomUnlocked takes over.
    /// </summary>
    private void OnPageOpened(BasePage page)
    {
        if (page is MergePage)
        {
            // The player has found the way to the board without help.
            Unsubscribe();
            OnSkip();
        }
        else if (page is MainPage && !RoomManager.IsRoomShouldBeUnlocked())
        {
            Unsubscribe();
            StartInTime().Forget();
        }
    }

    // If the next room opens on the main page, the lesson begins after that.
    private void OnRoomUnlocked(Room room)
    {
        Unsubscribe();
        StartInTime().Forget();
    }

    // The lesson waits for everything that the room's task brings, and for other lessons. A player who is on the board by then needs no help.
    private async Task StartInTime()
    {
        if (!IsFree())
            await Wait.Until(static () => BasePage.TopPage is MergePage || IsFree(), Game.Running);
        // Asked after the wait, because either condition may have ended it.
        if (BasePage.TopPage is MergePage)
        {
            OnSkip();
            return;
        }
        // Set right before the start, since the step decides by it whether to lead home first.
        // IsFree also accepts a room page, and then this is false.
        _tutorialStep.BeginsAtHome = BasePage.IsOpened<MainPage>();
        Start();
    }

    /// <summary>
    /// A room page counts as free only while no task is being completed in it.
    /// </summary>
    private static bool IsFree() => !TutorialController.IsRunning && BoardTutorialRunner.IsScreenFree()
        && (BasePage.IsOpened<MainPage>() || (BasePage.IsOpened<RoomPage>() && BasePage.GetPage<RoomPage>() is { IsTaskCompletionInProgress: false }));
}
