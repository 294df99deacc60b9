/*
 * Checks the rules that hold for any tutorial lesson: how it starts, moves from step to step,
 * ends, fails or is given up, and what it holds back meanwhile. The private Step and Lesson are
 * minimal lessons whose progress the tests drive by hand through OnCompleted, while
 * TrialLessons.Begin supplies lessons under other ids. The state at stake is static and shared by
 * the whole game: the save restriction, the input switch, the highlighted objects and the
 * completed steps. StandUp therefore prepares the controller and forgets the lessons before each
 * test.
 */
using Lumora.Data;
using Lumora.Tutorials;
using static Lumora.Tutorials.TutorialId;

namespace Lumora.Tests;

/// <summary>What holds for every lesson, tested with lessons of its own.</summary>
public class LessonTests : GameTest
{
    /// <summary>
    /// Run exposes the step's own cancellation token, so that a test can see whether the step has
    /// been left. The optional action runs in Prepare, which lets a test make a step fail there.
    /// </summary>
    private sealed class Step(Action? show = null) : TutorialStep(Chat)
    {
        public CancellationToken Run => WhileRunning;
        public override void Prepare() => show?.Invoke();
    }

    /// <summary>
    /// Heard keeps the order of the start and end calls. The base OnCompleted runs before
    /// "completed" is noted, so the ordinary ending still takes place.
    /// </summary>
    private sealed class Lesson(params TutorialStep[] steps) : TutorialRunner
    {
        public List<string> Heard { get; } = [];
        public bool Saves { get; init; }
        public override bool SavesOnTheWay => Saves;
        public override TutorialId Id => Chat;
        public override TutorialQueue Queue { get; } = new(steps);
        public override void Prepare() { }
        public override void Subscribe() { }
        public override void Unsubscribe() { }
        public override void OnStarted() => Heard.Add("started");
        public override void OnCompleted()
        {
            base.OnCompleted();
            Heard.Add("completed");
        }
    }

    /// <summary>
    /// Reads the stored file rather than the data in memory, so it tells a recorded lesson from a
    /// saved one. With no data to load, the comparison of null with true gives false.
    /// </summary>
    private static bool IsSaved => Storage.LoadData<TutorialData>(TutorialDataManager.Instance.RelativeFilePath)?.CompletedTutorialSteps.Contains(Chat) == true;

    [SetUp]
    public void StandUp()
    {
        Resources.Load<SceneObject>("UI/Cameras")!.Copy();
        Run.Step();
        // The lessons are forgotten only after this, so that none of the game's own lessons waits for its moment.
        TutorialController.Init();
        TrialLessons.ForgetAll();
    }

    [Test]
    public void ALessonHoldsSavesAndInputBackUntilItsLastStepIsDone()
    {
        Step first = new(), last = new();
        var lesson = new Lesson(first, last);
        var savedAtEnd = false;
        // Evaluated inside the event, so the flag proves that saving, the end of the run and the
        // return of input had all happened before listeners were told.
        TutorialController.Complete += _ => savedAtEnd = IsSaved && !TutorialController.IsRunning && BackManager.ActiveInput;
        var page = TutorialHighLight.PageCamera!.Get<UICamera>()!;
        var button = Show();

        lesson.Start();
        TutorialHighLight.Highlight(button);
        first.OnCompleted();
        // The second call comes from a step that is no longer current. It must not push the queue
        // past the last step.
        first.OnCompleted();
        Assert.That((lesson.Queue.Current, BackManager.ActiveInput, BaseDataManager.RestrictSave, page.Raycast(new(270, 480)).IsValid), Is.EqualTo(((TutorialStep)last, false, true, false)));
        // The step is recorded while the lesson still runs, so the file must stay without it and
        // the button must stay on the tutorial layer.
        TutorialDataManager.CompleteTutorialStep(Chat);
        Assert.That((IsSaved, button.Object.Layer), Is.EqualTo((false, LayerHelper.Tutorial)));

        last.OnCompleted();
        Assert.That((savedAtEnd, button.Object.Layer, last.Run.IsCancellationRequested), Is.EqualTo((true, LayerHelper.Page, true)));
        Assert.That(lesson.Heard, Is.EqualTo(["started", "completed"]));
    }

    [Test]
    public void AnEmptyLessonIsOverAtOnceAndAFailingStepIsPassedOver()
    {
        var empty = new Lesson();
        empty.Start();
        // With no steps, Start reaches the end of the queue before it calls OnStarted, hence the
        // reversed order.
        Assert.That(empty.Heard, Is.EqualTo(["completed", "started"]));

        var last = new Step();
        // The exception comes out of Prepare. The queue must move on to the last step by itself,
        // and the failure must still show up among the errors.
        var lesson = new Lesson(new Step(static () => throw new InvalidOperationException("no card")), last);
        lesson.Start();
        Assert.That(lesson.Queue.Current, Is.EqualTo(last));
        Assert.That(Run.Errors, Is.Not.Empty);
    }

    [Test]
    public void WithTwoLessonsTheGameComesBackWithTheLast()
    {
        var (first, second) = (TrialLessons.Begin(Park1), TrialLessons.Begin(MergeEnergy));
        // Ending one of two lessons may not lift the save restriction or switch the tutorial
        // camera off, because the other still needs both.
        first.End();
        Assert.That((TutorialController.CurrentTutorialId, BaseDataManager.RestrictSave, TutorialHighLight.IsTutorialCameraEnabled), Is.EqualTo((MergeEnergy, true, true)));
        second.End();
        Assert.That((TutorialController.IsRunning, BaseDataManager.RestrictSave, TutorialHighLight.IsTutorialCameraEnabled), Is.EqualTo((false, false, false)));
    }

    [Test]
    public void ALessonStartedAgainLeavesItsStepAndCountsOnce()
    {
        Step left = new(), next = new();
        var lesson = new Lesson(left);
        lesson.Start();
        // The second Start finds the old step current and this one waiting behind it. It cancels
        // the old step and moves on, so the late completion of that step changes nothing.
        lesson.Queue.Add(next);
        lesson.Start();
        left.OnCompleted();
        Assert.That((lesson.Queue.Current, left.Run.IsCancellationRequested), Is.EqualTo(((TutorialStep)next, true)));
        next.OnCompleted();
        // One ending is enough although Start was called twice. A run counted twice would leave
        // the controller running here.
        Assert.That(TutorialController.IsRunning, Is.False);
    }

    [TestCase(true)]
    [TestCase(false)]
    public void OnlyLongLessonsSaveOnTheWay(bool saves)
    {
        new Lesson(new Step()) { Saves = saves }.Start();
        TutorialDataManager.CompleteTutorialStep(Chat);
        // Minimising is the occasion to save. RestrictSave stays true in both cases, so a lesson
        // with SavesOnTheWay gets its record into the file in spite of the restriction.
        Player.SetMinimised(true);
        Assert.That((IsSaved, BaseDataManager.RestrictSave), Is.EqualTo((saves, true)));
    }

    [Test]
    public void ALessonThatWaitsInVainIsGivenUpAndCountsAsLearned()
    {
        var lesson = new Lesson(new Step());
        lesson.Start();
        var button = Show();
        TutorialHighLight.Highlight(button);
        // Twenty seconds are far beyond the patience tested below, but a highlighted button that
        // can be tapped keeps the lesson alive.
        Pass(20);
        Assert.That(lesson.IsRunning, Is.True, "the player can tap the button");

        button.Object.Destroy();
        // Once the button is gone the lesson survives 4 seconds and is given up by 4 + 2 = 6, so
        // the limit lies between the two. Changing that limit in the game means changing these
        // numbers.
        Pass(4);
        Assert.That(lesson.IsRunning, Is.True);
        Pass(2);
        Assert.That((TutorialController.IsRunning, TutorialController.IsStepCompleted(Chat), Run.Errors.Single()), Is.EqualTo((false, true, "[Tutorial] Chat is given up: its step Step waits for what can no longer come")));
    }

    [Test]
    public void AnUnknownLessonOfANewerListIsLeftOut()
    {
        // The unknown type stands first, so the test also shows that reading goes on to the entry
        // after it.
        GameConfig.Instance.FromJson("""{ "_tutorialRunners": [{ "$type": "TimeTravelTutorialRunner" }, { "$type": "CoffeeBeanTutorialRunner" }] }""");
        Assert.That(GameConfig.GetTutorialRunners().Select(static lesson => lesson.Id), Is.EqualTo([CoffeeBeans]));
        Assert.That(Run.Errors.Single(), Does.Contain("TimeTravelTutorialRunner"));
    }

    [Test]
    public void WhoIsPastALessonIsNotTaughtIt()
    {
        var level = 1;
        // The lambdas read the local variable, so raising it later changes their answers. At level
        // 1 neither proof holds. At level 3 both would, but the one with AskedOnce has had its
        // only question, so LootBox stays unrecorded.
        LessonsBehind.Proofs.Add(new(() => level >= 3, AskedOnce: false, Parent, Gems));
        LessonsBehind.Proofs.Add(new(() => level >= 2, AskedOnce: true, LootBox));
        LessonsBehind.Record();
        level = 3;
        LessonsBehind.Record();
        Assert.That(TutorialDataManager.Instance.Data.CompletedTutorialSteps, Is.EquivalentTo([Parent, Gems]), "the chest came after the first start with its lesson");
    }

    [Test]
    public void ASkippedLessonReleasesWhatWaitsForItsRecord()
    {
        var opened = false;
        var trigger = FeatureTriggerFactory.GetTrigger(new TutorialCompleteTriggerData { Id = Chat });
        trigger.FeatureUnlocked += () => opened = true;
        var waited = false;
        TutorialDependency.Add(Chat, () => waited = true);
        // The lesson is skipped without ever being started. The feature trigger fires on the
        // record alone, while the dependency added earlier is not called. One added after the
        // record runs at once.
        new Lesson().OnSkip();
        Assert.That((opened, waited), Is.EqualTo((true, false)));
        TutorialDependency.Add(Chat, () => waited = true);
        Assert.That(waited, Is.True);
    }

    [Test]
    public void HighlightsComeHomeInTheirOrder()
    {
        var parent = Show();
        var child = new SceneObject("Child", parent.Object) { Layer = LayerHelper.Popup };
        var gone = Show();
        TutorialHighLight.Highlight(parent, gone);
        TutorialHighLight.Highlight(child, recursiveLayer: true);
        // The parent is highlighted a second time while already on the tutorial layer. It must
        // still return to Page, the layer it had before the first time.
        TutorialHighLight.Highlight(parent);
        // A highlighted object may be destroyed before the highlights end. Unhighlight has to get
        // past it and still empty the list.
        gone.Object.Destroy();
        TutorialHighLight.Unhighlight();
        Assert.That((parent.Object.Layer, child.Layer, TutorialHighLight.HighlightedObjects.Count), Is.EqualTo((LayerHelper.Page, LayerHelper.Tutorial, 0)));
    }

    [Test]
    public void TwoStepsInARowMayWaitForTheSameButton()
    {
        List<string> heard = [];
        var button = Show();
        button.Click += () => heard.Add("work");
        // A tutorial click handler serves one click and runs before the button's own Click. The
        // one registered inside it waits for the next click: the first gives "first work", the
        // second "second work", the third only "work".
        TutorialHighLight.SetTutorialButtonClick(button, () =>
        {
            heard.Add("first");
            TutorialHighLight.SetTutorialButtonClick(button, () => heard.Add("second"));
        });
        for (var i = 0; i < 3; i++)
            button.OnClick();
        Assert.That(heard, Is.EqualTo(["first", "work", "second", "work", "work"]));
        Assert.That(TutorialHighLight.HighlightedObjects, Is.Empty);
    }

    private static BaseButton Show()
    {
        var button = Resources.Load<SceneObject>("Toolkit/Button")!.Copy();
        // A known layer for the button and its children, so that the tests can tell whether a
        // highlight was taken back.
        button.SetLayer(LayerHelper.Page, withChildren: true);
        button.Transform.Position = default;
        return button.Get<BaseButton>()!;
    }

    private void Pass(double seconds) => Run.Play(() => Wait.Seconds(seconds, Game.Running), limit: 100);
}
