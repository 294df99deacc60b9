/*
 * Plays the lessons of two events in the home scene and interrupts them by a restart, a closed
 * popup, the end of the event or a view that can't open. A test first makes a lesson untaught,
 * brings its event up through Invite, ReachFirstStep or TrialCup, and then lets Follow make the
 * gestures the lesson asks for until a condition holds. The lessons, popups and event managers are
 * static state, so the order of these steps matters: a lesson must be untaught before its event
 * starts. Most checks ask whether the lesson counts as completed and whether it has let go of the
 * screen.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Scenes;
using Lumora.Tutorials;
using Velmoran.AssetManagement;
using static Lumora.Tutorials.TutorialId;

namespace Lumora.Tests;

/// <summary>The lessons of the Butterfly Count and the Harbour Cup when something ends early. The scenes play the usual course.</summary>
public class ButterflyLessonTests : HomeTest
{
    /// <summary>
    /// The end of the runner alone isn't enough: the tutorial camera must be off and the list of
    /// highlighted objects empty, or something would still be held by the lesson.
    /// </summary>
    private static bool IsFree => !TutorialController.IsRunning && !TutorialHighLight.IsTutorialCameraEnabled && TutorialHighLight.HighlightedObjects.Count == 0;

    [Test]
    public void AClosedGameBeginsAnewWithTheInvitation()
    {
        // The first session stops with the trophy road open, before the lesson is completed. The
        // second must therefore start from the invitation and not from the road.
        AtHome(async () =>
        {
            await Invite();
            await Follow(static () => BasePopup.Top is MergeCatchEventTrophyRoadPopup { ViewState: ViewState.Opened });
        });
        Restart();
        AtHome(async () =>
        {
            await Until(static () => TutorialController.CurrentTutorialId == ButterflyEvent);
            Assert.That(BasePopup.Top, Is.TypeOf<MergeCatchEventStartPopup>());
            await Follow(static () => TutorialController.IsStepCompleted(ButterflyEvent) && IsFree);
            await Reach<MergePage>();
        });
    }

    [Test]
    public void WhatThePlayerCalledAsTheInvitationCameCanBeClosedAsSoonAsItOpens() => AtHome(async () =>
    {
        // The stars are clicked from within the opening of the invitation, so that the other popup
        // is called at the very moment the lesson begins.
        BasePopup.OpenStart += static popup =>
        {
            if (popup is MergeCatchEventStartPopup)
                MainTopBar.StarsBar.OnClick();
        };
        await Invite();
        await Follow(static () => BasePopup.Top is FlowPopup { ViewState: ViewState.Opened });
        var called = BasePopup.Get<FlowPopup>()!;
        // The tap follows at once, without a pause after Opened, so a back button that became
        // reachable only later would fail the next check.
        await Player.Tap(Player.PlaceOf(called.BackButton!.Object));
        Assert.That(called.ViewState, Is.Not.EqualTo(ViewState.Opened));
        await Follow(static () => IsFree);
        Assert.That(TutorialController.IsStepCompleted(ButterflyEvent), Is.True);
    });

    [Test]
    public void WhatIsOnItsWayWhenALessonBeginsCanBeClosedAsSoonAsItOpens() => AtHome(async () =>
    {
        MainTopBar.StarsBar.OnClick();
        // The camera layer changes while the popup called in the line before is still on its way,
        // which is the state a beginning lesson would leave it in.
        TutorialHighLight.SetTutorialCameraLayer();
        await Until(static () => BasePopup.Top is FlowPopup { ViewState: ViewState.Opened });
        var called = BasePopup.Get<FlowPopup>()!;
        await Player.Tap(Player.PlaceOf(called.BackButton!.Object));
        Assert.That(called.ViewState, Is.Not.EqualTo(ViewState.Opened));
    });

    [Test]
    public void WhenTheCountEndsTheInvitationIsAnOrdinaryOne() => AtHome(async () =>
    {
        await Invite();
        await Pass(1);
        TrialFeatures.EndButterflies();
        // This waits without making gestures: the lesson has to let go by itself once the count
        // has ended.
        await Until(static () => IsFree);
        Assert.That((TutorialController.IsStepCompleted(ButterflyEvent), MergeCatchEventManager.IsRunning), Is.EqualTo((true, false)));
        // The invitation is still there although the count is over, and its button must lead to
        // the board as usual.
        await Player.Tap("Play");
        await Reach<MergePage>();
    });

    /// <summary>
    /// Runs once for the table and once for the road. The road closes by itself and the next count
    /// starts, while an open table holds the next count back until it is closed.
    /// </summary>
    [Test]
    public void WhenTheTimeIsUpTheRoadGoesAndTheTableStaysBeforeTheNextCount([Values] bool isTable) => AtHome(async () =>
    {
        TrialFeatures.Unlock(FeatureNames.Calendar);
        TrialBoard.Save("c2 c3");
        await Open();
        MergeCatchEventManager.OnStartPopupShown();
        await Until(static () => MergeCatchEventManager.IsRunning);
        // A later start time than this one is the sign that a new count has begun.
        var start = MergeCatchEventManager.StartTime;
        BasePopup.Open(isTable ? typeof(MergeCatchEventLeaderboardPopup) : typeof(MergeCatchEventTrophyRoadPopup), null, closeLast: false);
        await Until(static () => BasePopup.Top is { ViewState: ViewState.Opened });
        TrialFeatures.EndButterflies();
        await Pass(2);
        // For the road the expected pair is (true, true): nothing is open and a new count runs.
        // For the table it is (false, false).
        Assert.That((BasePopup.IsStackEmpty, MergeCatchEventManager.StartTime > start), Is.EqualTo((!isTable, !isTable)));
        BasePopup.CloseLast();
        // In the case of the road this already holds; in that of the table it depends on the popup
        // closed just before.
        await Until(() => MergeCatchEventManager.StartTime > start);
    });

    [Test]
    public void WithoutTheRoadThePlayerStillHearsHowItWorks() => AtHome(async () =>
    {
        // The error that names the road is announced before the missing configuration can cause
        // it, since the null entry below keeps the road from opening.
        ExpectedErrors.Add(nameof(MergeCatchEventTrophyRoadPopup));
        ViewConfig.ConfigsMap[typeof(MergeCatchEventTrophyRoadPopup)] = null;
        await Invite();
        // The lesson must go on to the next popup although the road never came.
        await Follow(static () => BasePopup.Top is FlowPopup);
        await Follow(static () => IsFree);
    });

    [Test]
    public void TheCountWaitsForItsLessonAndKeepsNoThingsBack() => AtHome(async () =>
    {
        await ReachFirstStep();
        TrialFeatures.EndButterflies();
        // Time passes after the end so that a count which didn't wait for its lesson would have
        // stopped by the check below.
        await Pass(2);
        var thing = MergeCatchEventDataManager.OccupiedTokens[0].TokenData;
        // While it waits, the count still runs and its thing may go into the storage, but no
        // golden ticket is on offer any more.
        Assert.That((MergeCatchEventManager.IsRunning, MergeCatchEventManager.CanDropTokenInStorage(thing), MergeCatchEventManager.GoldenTicketProduct), Is.EqualTo((true, true, (Shop.Product?)null)));
        await GoToBoard();
        await Follow(static () => BaseMessageBox.Top is ChangeNameMessageBox { ViewState: ViewState.Opened });
        await Player.Tap("ChangeNameMessageBox/Container/Name");
        // Twenty backspaces clear a name of up to twenty characters before the new one is typed.
        await Player.Type(new string('\b', 20) + "Nola");
        await Follow(static () => IsFree);
        // With the lesson over, the count that was held open ends and its end popup becomes due.
        Assert.That((PlayerDataManager.Name, MergeCatchEventManager.IsRunning, MergeCatchEventManager.ShowEndPopup), Is.EqualTo(("Nola", false, true)));
    });

    [Test]
    public void ALessonThatIsNotDueYetEndsWithTheCountInSilence() => AtHome(async () =>
    {
        // Without the 50 counted by the helper the lesson isn't due, so no gestures follow, and
        // the end of the count alone must mark it as completed.
        await ReachFirstStep(isReached: false);
        TrialFeatures.EndButterflies();
        await Until(static () => !MergeCatchEventManager.IsRunning);
        Assert.That(TutorialController.IsStepCompleted(ButterflyEventLeaderboard), Is.True);
    });

    [Test]
    public void WithoutEntryOrTableTheLessonIsOver([Values] bool withEntry) => AtHome(async () =>
    {
        Unteach(ButterflyEventLeaderboard);
        TrialBoard.Save("c2 c3");
        // The popups have no template.
        ExpectedErrors.Add("Nothing has the address");
        // Nobody completes this TaskCompletionSource, so its task stays pending for the whole test
        // and the case without entry never gets past it.
        TrialFeatures.StartButterflies(withEntry ? null : new TaskCompletionSource().Task, isShort: false);
        await Until(static () => MergeCatchEventManager.IsRunning);
        MergeCatchEventManager.CountDebug(50);
        await GoToBoard();
        await Until(static () => TutorialController.CurrentTutorialId == ButterflyEventLeaderboard);
        await Follow(static () => IsFree);
        Assert.That((TutorialController.IsStepCompleted(ButterflyEventLeaderboard), BasePopup.IsStackEmpty, BaseMessageBox.Top == null), Is.EqualTo((true, true, true)));
    });

    /// <summary>
    /// Both cases expect no message box at the end, for different reasons: in the first there is a
    /// name already, in the second the name is empty but the table that would ask for it can't
    /// open.
    /// </summary>
    [TestCase("Nola", true, TestName = "Who has a name is not asked for it")]
    [TestCase("", false, TestName = "Nor is anybody when the cup's table does not come")]
    public void TheCupAsksForANameAtItsTable(string name, bool withTable) => AtHome(async () =>
    {
        PlayerDataManager.Name = name;
        Unteach(ChampionsCupEvent);
        await TrialCup.Enter();
        if (!withTable)
        {
            ExpectedErrors.Add(nameof(ChampionsCupEventLeaderboardPopup));
            ViewConfig.ConfigsMap[typeof(ChampionsCupEventLeaderboardPopup)] = null;
        }
        await Reopen();
        await Until(static () => TutorialController.CurrentTutorialId == ChampionsCupEvent);
        await Follow(static () => IsFree);
        // A question that came late would have time to appear here, before the check that there is
        // none.
        await Pass(1);
        Assert.That((TutorialController.IsStepCompleted(ChampionsCupEvent), BasePopup.Top is ChampionsCupEventLeaderboardPopup, BaseMessageBox.Top == null), Is.EqualTo((true, withTable, true)));
    });

    [Test]
    public void TheCupsInvitationComesAgainUntilItsLessonHasBeenTaught()
    {
        // The first session ends as soon as the lesson has begun, so it isn't completed, and the
        // next start must show the invitation again.
        AtHome(async () =>
        {
            Unteach(ChampionsCupEvent);
            await TrialCup.Enter();
            await Reopen();
            await Until(static () => TutorialController.CurrentTutorialId == ChampionsCupEvent);
        });
        Restart();
        AtHome(async () =>
        {
            await Until(static () => TutorialController.CurrentTutorialId == ChampionsCupEvent);
            Assert.That(BasePopup.Top, Is.TypeOf<ChampionsCupEventSeasonStartPopup>());
        });
    }

    [Test]
    public void WhoClosesTheCupsInvitationAsItOpensIsNotHeldByItsLesson() => AtHome(async () =>
    {
        Unteach(ChampionsCupEvent);
        await TrialCup.Enter();
        TransitionManager.OpenPage<Story.PhonePage>();
        await Reach<Story.PhonePage>();
        TransitionManager.OpenPage<MainPage>();
        // Waiting for Opening and not for Opened makes the close fall into the middle of the
        // animation, when the lesson may not have taken hold yet.
        await Until(static () => BasePopup.Top is ChampionsCupEventSeasonStartPopup { ViewState: ViewState.Opening });
        BasePopup.Top!.Close();
        await Until(static () => TutorialController.IsStepCompleted(ChampionsCupEvent));
        Assert.That((BasePopup.IsStackEmpty, TutorialHighLight.IsTutorialCameraEnabled), Is.EqualTo((true, false)));
    });

    /// <summary>Makes a lesson untaught, as at the first start of a game that has it.</summary>
    private static void Unteach(TutorialId lesson)
    {
        // The order counts: the completed step is removed first, then the lessons behind the
        // player are recorded, and only then is the runner prepared from that state. The lesson
        // must have a runner in the list, as a missing one would give null here.
        TutorialDataManager.RemoveTutorialStep(lesson);
        LessonsBehind.Record();
        TutorialController.Runners.Find(runner => runner.Id == lesson)!.Prepare();
    }

    /// <summary>
    /// Returns with the invitation's lesson running. The home page is opened again because the
    /// popup becomes due only after the event has been unlocked.
    /// </summary>
    private async Task Invite()
    {
        Unteach(ButterflyEvent);
        TrialBoard.Save("c2 c3");
        await Open();
        await Until(static () => MergeCatchEventManager.ShowStartPopup);
        await Reopen();
        await Until(static () => TutorialController.CurrentTutorialId == ButterflyEvent);
    }

    /// <summary>
    /// Reports the start popup as shown without showing it, so the count runs without the
    /// invitation's lesson. By default it also counts 50, which makes the lesson about the table
    /// due; false leaves that out.
    /// </summary>
    private static async Task ReachFirstStep(bool isReached = true)
    {
        Unteach(ButterflyEventLeaderboard);
        TrialBoard.Save("c2 c3");
        await Open();
        MergeCatchEventManager.OnStartPopupShown();
        await Until(static () => MergeCatchEventManager.IsRunning);
        if (isReached)
            MergeCatchEventManager.CountDebug(50);
    }

    private static Task Open()
    {
        // The download isn't awaited; the short pass of time below lets it and the unlocked
        // feature take effect.
        Assets.DownloadManager.BackgroundContentDownloader.Download().Forget();
        TrialFeatures.Unlock(FeatureNames.MergeCatchEvent);
        return Pass(0.5);
    }

    /// <summary>
    /// The condition is checked before each gesture, so one that holds already costs nothing.
    /// Gestures are made only while the tutorial camera is on and one can be found; otherwise time
    /// just passes. There is no limit here, so a condition that never comes true is stopped only
    /// from outside.
    /// </summary>
    private async Task Follow(Func<bool> until)
    {
        while (!until())
        {
            if (TutorialHighLight.IsTutorialCameraEnabled && TrialLessons.FindGesture(Player) is { } gesture)
                await gesture();
            await Pass(0.2);
        }
    }
}
