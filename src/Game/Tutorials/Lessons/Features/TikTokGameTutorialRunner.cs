/*
 * Leads the player to a first trend in three queued steps: get to the trend button, hear the
 * question page explained, and pick the correct video. Prepare fills the queue and Subscribe arms
 * two triggers, a rule on the main page and a change of the token amount while the room page is on
 * top. The trigger that goes through first removes both and then calls Start. The route is kept in
 * _startedFromRoomPage, which the first step reads to decide how to reach the button. Most waits
 * are bound to WhileRunning, so that they end when it is cancelled.
 */
using Lumora.House;
using Lumora.Localization;
using Lumora.MiniGames;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>The lesson about the first trend: Dera leads from a room or from the main page to it, and the player picks the right video.</summary>
public sealed class TikTokGameTutorialRunner : TutorialRunner
{
    /// <summary>
    /// Takes the whole lesson and not just its id, because the way to the button depends on the
    /// lesson's private fields.
    /// </summary>
    private sealed class PressButtonStep(TikTokGameTutorialRunner lesson) : HomeStep(lesson.Id, Analytics, Person.Dera)
    {
        private const float GrowthTime = 0.35f;
        private static readonly Vector3 Place = new(0, 2, 0);

        public override void Prepare()
        {
            OnStarted();
            HoldOffersBack();
            Lead().Forget();
        }

        private async Task Lead()
        {
            // A start from the room has to walk the player home with speeches. A start from the
            // main page passes on what the page rule holds in Param.
            await (lesson._startedFromRoomPage ? LeaveRoom() : OpenHome(lesson._pageRule?.Param));
            await OpenTikTok();
        }

        private async Task LeaveRoom()
        {
            Report(TutorialStepName.Tiktok_dera_msg_1_showed);
            await TellAndWait(Texts.MessageBox.Tutorials.RoomAlmostFinished, ChatEmotion.Happy, Place, TutorialStepName.Tiktok_dera_msg_1_clicked);
            // This speech stays until the player has pressed the button of the trends.
            Say(new() { Person = Person.Dera, Emotion = ChatEmotion.Normal, Text = Texts.MessageBox.Tutorials.IThinkYou, Position = Place });
            await AwaitWayHome(TutorialStepName.Tiktok_button_home_click);
        }

        private async Task OpenTikTok()
        {
            var button = Home.TikTokButton;
            button.SetLocked(false, withAnimation: true);
            Home.RecalculateButtonsPositions(withAnimation: true);
            // The button is unlocked and the row is laid out again with animation, so the press is
            // awaited only after 0.35 seconds.
            await Wait.Seconds(GrowthTime, WhileRunning);
            // Both handlers are attached before the press is awaited, so that a loading that
            // begins with the press is still reported.
            TikTokGameController.LoadingStarted += OnLoadingStarted;
            TikTokGameController.LoadingCompleted += OnLoadingCompleted;
            WhileRunning.Register(static () =>
            {
                TikTokGameController.LoadingStarted -= OnLoadingStarted;
                TikTokGameController.LoadingCompleted -= OnLoadingCompleted;
            });
            await AwaitPress(button, TutorialStepName.Tiktok_button_tiktok_click);
            // On the way from the room, LeaveRoom has left its second speech open without waiting
            // for it, and it is closed here.
            BaseMessageBox.CloseLast();
            OnCompleted();
        }

        private static void OnLoadingStarted() => Analytics.Step(TutorialStepName.Tiktok_loading_started);
        private static void OnLoadingCompleted(TikTokLevelModel level) => Analytics.Step(TutorialStepName.Tiktok_loading_completed);
    }

    /// <summary>
    /// Reacts to the page in two stages: when it starts to open, the tutorial camera layer is set,
    /// and when it is open, the speeches begin. Pages of other types are ignored.
    /// </summary>
    private sealed class TikTokDescriptionStep(TutorialId lesson) : HomeStep(lesson, Analytics, Person.Dera)
    {
        private const float Height = 5;

        // Until the question opens, touches reach everything, so that the player can skip what comes before it.
        public override void Prepare()
        {
            TutorialHighLight.Unhighlight();
            TutorialHighLight.ResetCameraLayer();
            BasePage.OpenStart += OnPageOpening;
            BasePage.OpenComplete += OnPageOpened;
            WhileRunning.Register(StopListening);
        }

        private static void OnPageOpening(BasePage page)
        {
            if (page is TikTokPage)
                TutorialHighLight.SetTutorialCameraLayer();
        }

        private void OnPageOpened(BasePage page)
        {
            if (page is not TikTokPage question)
                return;
            // Listening ends before the speeches begin, so that opening the page a second time
            // cannot start a second run of Describe.
            StopListening();
            Describe(question).Forget();
        }

        private async Task Describe(TikTokPage page)
        {
            // The step counts as started only here, when the page is open, and not in Prepare,
            // which merely listens.
            OnStarted();
            var trends = page.ContainerTrendLabels;
            await TellAndWait(Texts.MessageBox.Tutorials.PicPocGives, ChatEmotion.Happy, Beside(trends), TutorialStepName.Tiktok_dera_msg_2_clicked);
            // WaitAsync gives up the wait when the lesson ends, by an exception that also keeps
            // the later speeches from being shown. It does not stop the mask itself.
            await TutorialMask.Show(trends).WaitAsync(WhileRunning);
            await TellAndWait(Texts.MessageBox.Tutorials.ThisIsCurrent, ChatEmotion.Happy, Beside(trends), TutorialStepName.Tiktok_dera_msg_3_clicked);
            await TellAndWait(Texts.MessageBox.Tutorials.OnlyCoolTrends, ChatEmotion.Happy, Beside(trends), TutorialStepName.Tiktok_dera_msg_4_clicked);
            OnCompleted();
        }

        private static Vector3 Beside(Element trends) => MentorPlace.Beside(trends.RecalculateBounds(), Height);

        /// <summary>
        /// May run twice, from OnPageOpened and again through WhileRunning. Removing a handler that
        /// is no longer attached does nothing.
        /// </summary>
        private void StopListening()
        {
            BasePage.OpenStart -= OnPageOpening;
            BasePage.OpenComplete -= OnPageOpened;
        }
    }

    private sealed class TryTrendStep(TutorialId lesson) : HomeStep(lesson, Analytics, Person.Dera)
    {
        public override void Prepare()
        {
            OnStarted();
            // These two handlers are not bound to WhileRunning. Each removes itself at its first
            // call, so it reports once and can still do so after the step has completed, since
            // filming ends later than the choice.
            TikTokGameController.SelectItem += OnSelected;
            TikTokGameController.Completed += OnFilmed;
            ShowTryMessage().Forget();
        }

        private async Task ShowTryMessage()
        {
            TutorialHighLight.Unhighlight();
            var page = BasePage.GetPage<TikTokPage>()!;
            // Only the choices that are active now count. The list is taken once, so the light and
            // the hand work with the same views.
            var choices = page.ChoicesPanelView.Items.Where(static view => view.Object.ActiveSelf).ToList();
            // Takes the last correct choice if there are several. With none there is nothing to
            // point at, so the mask goes and the step completes without a speech.
            if (choices.FindLast(static view => view.Data.IsCorrect) is not { } correct)
            {
                TutorialMask.Hide().Forget();
                OnCompleted();
                return;
            }
            // Starts with the bounds of the question and widens them by the collider of each
            // choice. It is passed on as a function, so the bounds can be measured again while the
            // mask moves.
            Bounds Lit() => choices.Aggregate(page.Question, static (lit, choice) => lit.Enclose(choice.Button.Collider!.Bounds));
            await TutorialMask.MoveAround(Lit).WaitAsync(WhileRunning);
            var isSaid = false;
            // Opened, Rejected and Dropped all set the flag. A speech that never gets onto the
            // screen therefore cannot hold up the lesson.
            Action goOn = () => isSaid = true;
            Say(new()
            {
                Person = Person.Dera,
                Emotion = ChatEmotion.Happy,
                Text = Texts.MessageBox.Tutorials.NowPickCool,
                Position = MentorPlace.Beside(Lit(), -4),
                Opened = goOn,
                Rejected = goOn,
                Dropped = goOn,
            });
            await Wait.Until(() => isSaid, WhileRunning);
            // Completion is recorded as soon as the speech has opened or been refused, without
            // waiting for the player's choice.
            TutorialDataManager.CompleteTutorialStep(TutorialId.TikTokGame);
            PointAt(correct.Button, OnCompleted);
        }

        private static void OnSelected(TikTokChoiceModel choice)
        {
            TikTokGameController.SelectItem -= OnSelected;
            Analytics.Step(TutorialStepName.Tiktok_tiktok_animation_selected);
        }

        private static void OnFilmed(TikTokChoiceModel choice)
        {
            TikTokGameController.Completed -= OnFilmed;
            Analytics.Step(TutorialStepName.Tiktok_tiktok_animation_completed);
            Analytics.Step(TutorialStepName.Tiktok_completed);
        }
    }

    private static readonly AnalyticsHelper Analytics = new(TutorialName.Tiktok);

    /// <summary>
    /// Null until Subscribe has run, which Unsubscribe relies on. Unsubscribe does not clear it,
    /// because the first step still reads Param after the lesson has started.
    /// </summary>
    private BaseTutorialPageRule? _pageRule;
    /// <summary>
    /// _isBeginning is true while StartFromRoomPage waits, so that further changes of the token
    /// amount do not start a second wait.
    /// </summary>
    private bool _startedFromRoomPage, _isBeginning;

    public override TutorialId Id => TutorialId.TikTokGame;
    public override TutorialQueue Queue { get; } = [];

    private static bool IsDue => TikTokDataManager.IsAvailable && TikTokDataManager.HasTickets;

    public override void Prepare()
    {
        // A completed lesson gets neither steps nor triggers.
        if (IsCompleted)
            return;
        Queue.Add(new PressButtonStep(this), new TikTokDescriptionStep(Id), new TryTrendStep(Id));
        Subscribe();
    }

    public override void Subscribe()
    {
        // The rule must also check for a running lesson, because IsDue looks only at the trend
        // game and its tickets.
        _pageRule = new(static () => IsDue && !TutorialController.IsRunning);
        _pageRule.Started += OnStartFromPage;
        TransitionManager.AddRule<MainPage>(_pageRule);
        TikTokDataManager.TikTokTokensAmountChanged += OnTikTokAmountChanged;
    }

    public override void Unsubscribe()
    {
        if (_pageRule is null)
            return;
        _pageRule.Started -= OnStartFromPage;
        TransitionManager.RemoveRule<MainPage>(_pageRule);
        TikTokDataManager.TikTokTokensAmountChanged -= OnTikTokAmountChanged;
    }

    public override void OnStarted()
    {
        base.OnStarted();
        TikTokGameController.Cancelled += OnTikTokLoadingCancelled;
        WhileRunning.Register(() => TikTokGameController.Cancelled -= OnTikTokLoadingCancelled);
    }

    public override void OnCompleted()
    {
        // Hand, mask and speech are taken away before the base class completes the lesson.
        TutorialHand.DoHide().Forget();
        TutorialMask.Hide().Forget();
        BaseMessageBox.CloseLast();
        base.OnCompleted();
    }

    // The game already leads the player home, where the trend can be started again without a lesson.
    private void OnTikTokLoadingCancelled() => TutorialController.GiveUp(this);

    private void OnTikTokAmountChanged()
    {
        if (IsDue && !_isBeginning && BasePage.TopPage is RoomPage)
            StartFromRoomPage().Forget();
    }

    // The lesson waits for everything that the room's task brings. If the player has left the room by then, it begins with the main page.
    private async Task StartFromRoomPage()
    {
        _isBeginning = true;
        await Wait.Until(static () => BasePage.TopPage is not RoomPage room
            || (room is { IsTaskCompletionInProgress: false } && BasePage.IsOpened<RoomPage>() && !TutorialController.IsRunning && BoardTutorialRunner.IsScreenFree()), Game.Running);
        _isBeginning = false;
        // Everything is checked again, because the wait may have been long: the ticket may be
        // spent, another lesson may run, or the room may be closed. Nothing is lost by returning,
        // since both triggers are still attached and can start the lesson later.
        if (IsCompleted || !IsDue || TutorialController.IsRunning || !BasePage.IsOpened<RoomPage>())
            return;
        _startedFromRoomPage = true;
        // Both triggers go before Start, so that neither can start the lesson again.
        // OnStartFromPage keeps the same order.
        Unsubscribe();
        Start();
    }

    private void OnStartFromPage()
    {
        Unsubscribe();
        Start();
    }
}
