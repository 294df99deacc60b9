using Lumora.Events;
using Lumora.Localization;
using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>The lesson about the butterflies' table: the player gives a name, and sees the top places and the own one.</summary>
public sealed class MergeCatchEventLeaderboardTutorial : BoardTutorialRunner
{
    /// <summary>The step that shows the road's widget, which appears by itself when a butterfly is counted.</summary>
    private sealed class ShowWidget(MergeCatchEventLeaderboardTutorial lesson) : BoardStep(lesson)
    {
        /// <summary>How long the step waits for the road's widget to appear, in seconds.</summary>
        private const double Entrance = 1;
        /// <summary>How long the step waits for the road's widget to count a large catch and disappear, in seconds.</summary>
        private const double Longest = 8;

        protected override async Task Teach()
        {
            await Watch(static () => TrophyRoadWidget.Element != null || TrophyRoadWidget.SeenValue == MergeCatchEventManager.CollectedButterflies, Entrance);
            if (TrophyRoadWidget.Element is not { } widget)
                return;
            TutorialMask.ShowAround(widget.ShownBounds).Forget();
            await Watch(static () => TrophyRoadWidget.Element == null, Longest);
            await TutorialMask.Hide().WaitAsync(WhileRunning);
        }
    }

    private sealed class ShowLeaderboardTaskSlot(MergeCatchEventLeaderboardTutorial lesson) : BoardStep(lesson)
    {
        /// <summary>
        /// How long the step waits for the slot of the butterflies' table on the order strip, in seconds. The slot's look may still be loading.
        /// </summary>
        private const double Arrival = 4;

        protected override async Task Teach()
        {
            var orders = Board.GetMechanics<TasksMechanics>()!;
            await Watch(() => orders is { MergeCatchEventTaskSlot: not null, TaskList.UpdateElementsInProgress: false }, Arrival);
            if (orders.MergeCatchEventTaskSlot is not { } slot)
                return;
            await orders.TaskList.ScrollTo(orders.VerticalLayoutTaskListElement!).WaitAsync(WhileRunning);

            var isTapped = false;
            TutorialMask.Show(slot).Forget();
            TutorialHand.DoPointTo(slot).Forget();
            TutorialHighLight.Highlight(slot);
            slot.Clicked += OnTapped;
            using (WhileRunning.Register(StopListening))
                // The tap either opens the table at once, or does not open it at all.
                await Wait.Until(() => isTapped && (IsTableOpen || BasePopup.IsStackEmpty), WhileRunning);

            void OnTapped()
            {
                StopListening();
                isTapped = true;
                Analytics.Step(TutorialStepName.Butterfly_event_leaderboard_task_slot_clicked);
                TutorialHighLight.Unhighlight(slot);
                TutorialMask.Hide().Forget();
                TutorialHand.DoHide().Forget();
            }

            void StopListening() => slot.Clicked -= OnTapped;
        }
    }

    private sealed class ShowChangeNamePopup(TutorialId lesson) : NameStep(lesson)
    {
        protected override bool IsDue => IsTableOpen;
        protected override void OnNamed() => Analytics.Step(TutorialStepName.Butterfly_event_leaderboard_change_name_ok_button_clicked);
    }

    private sealed class ShowLeaderboardTopPlayers(MergeCatchEventLeaderboardTutorial lesson) : BoardStep(lesson)
    {
        private const float Height = -5;

        protected override async Task Teach()
        {
            if (!IsTableOpen || Table.GetTopPlayerView(0) is not { } first)
                return;
            TutorialMask.ShowAround(Places).Forget();
            await Tell(Texts.MessageBox.Tutorials.ButterflyEvent.LeaderboardTopPlaces, MentorPlace.Beside(Places(), Height));
            Analytics.Step(TutorialStepName.Butterfly_event_leaderboard_top_places_dialog_clicked);

            Bounds Places()
            {
                var places = first.RecalculateBounds();
                for (var place = 1; Table.GetTopPlayerView(place) is { Object.ActiveSelf: true } next; place++)
                    places = places.Enclose(next.RecalculateBounds());
                return places;
            }
        }
    }

    private sealed class ShowPlayerPlace(MergeCatchEventLeaderboardTutorial lesson) : BoardStep(lesson)
    {
        private const float Distance = 4;

        protected override async Task Teach()
        {
            if (IsTableOpen && Table.GetCurrentPlayerView() is { } own)
            {
                var row = own.RecalculateBounds();
                TutorialMask.MoveAround(own.RecalculateBounds).Forget();
                var way = row.Size.Y / 2 + Distance;
                await Tell(Texts.MessageBox.Tutorials.ButterflyEvent.LeaderboardCurrentPlace, MentorPlace.Beside(row, row.Center.Y + (row.Center.Y < 0 ? way : -way)));
                Analytics.Step(TutorialStepName.Butterfly_event_leaderboard_player_place_dialog_clicked);
            }
            TutorialMask.Hide().Forget();
        }
    }

    private static readonly AnalyticsHelper Analytics = new(TutorialName.ButterflyEventLeaderboard);

    /// <summary>Whether the player is about to have this lesson or has it now. The event then ends only after the lesson.</summary>
    public static bool IsAwaited => TutorialController.Runners.Exists(static runner => runner is MergeCatchEventLeaderboardTutorial { IsCompleted: false, IsDue: true });

    public override TutorialId Id => TutorialId.ButterflyEventLeaderboard;
    public override TutorialQueue Queue { get; } = [];

    protected override bool IsDue =>
        TutorialController.IsStepCompleted(TutorialId.ButterflyEvent) && MergeCatchEventManager.IsRunning && MergeCatchEventManager.GetCurrentTrophyRoadLevel() > 0;

    protected override bool CanBegin => IsDue && Board.IsMainBoard;

    private static MergeCatchEventLeaderboardPopup Table => BasePopup.Get<MergeCatchEventLeaderboardPopup>()!;
    private static bool IsTableOpen => BasePopup.Top is MergeCatchEventLeaderboardPopup { ViewState: ViewState.Opened };

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        Queue.Add(new ShowWidget(this), new ShowLeaderboardTaskSlot(this), new ShowChangeNamePopup(Id), new ShowLeaderboardTopPlayers(this), new ShowPlayerPlace(this));
        Subscribe();
        MergeCatchEventManager.EventCompleted += EndEarly;
    }

    public override void Subscribe()
    {
        base.Subscribe();
        MergeCatchEventManager.EventStarted += TryStart;
        MergeCatchEventDataManager.ButterflyCollected += OnButterflyCollected;
    }

    public override void Unsubscribe()
    {
        base.Unsubscribe();
        MergeCatchEventManager.EventStarted -= TryStart;
        MergeCatchEventDataManager.ButterflyCollected -= OnButterflyCollected;
    }

    public override void OnStarted()
    {
        base.OnStarted();
        Analytics.Step(TutorialStepName.Butterfly_event_leaderboard_triggered);
    }

    public override void OnSkip()
    {
        MergeCatchEventManager.EventCompleted -= EndEarly;
        base.OnSkip();
        Analytics.Step(TutorialStepName.Butterfly_event_leaderboard_completed);
    }

    public override void OnCompleted()
    {
        MergeCatchEventManager.EventCompleted -= EndEarly;
        base.OnCompleted();
        Analytics.Step(TutorialStepName.Butterfly_event_leaderboard_completed);
    }

    // The lesson waits for counted butterflies, not for a token.
    protected override bool Concerns(TokenWrapper holder) => false;

    private void OnButterflyCollected(int before, int after) => TryStart();
}
