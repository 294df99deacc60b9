using Lumora.Data;
using Lumora.Merge;
using Lumora.Online;
using Lumora.Tutorials;

namespace Lumora.Tests;

public class LoadingTests : PlayedGameTest
{
    private static IEnumerable<object?> Funnel =>
        PKBridgeManager.Instance.Native.Reports.InMemory.Where(r => Equals(r["name"], "APP_init")).Select(r => r["step"]);

    [Test]
    public void AGameThatIsClosedWhileTheCurtainFallsOpensNoPage()
    {
        var isOpened = false;
        LoadingPage.Loaded += () => isOpened = true;
        Run.Play(static () => Wait.Until(static () => StartupManager.IsInitedOnce, Game.Running));
        Run.Step(5);
        Run.Dispose();
        Assert.That(isOpened, Is.False);
    }

    [Test]
    public void TheLogoFadesFromTheLoadingPageAndTheMainPageTakesTheCurtainAway() => Run.Play(async () =>
    {
        var logo = (await Player.See("Logo")).Get<SpriteRenderer>()!;
        await Wait.Until(() => logo.Color.A < 1, Game.Running);
        var fadeStart = Clock.Time;
        Assert.That((Scene.Active.Name, BasePage.IsOpened<LoadingPage>()), Is.EqualTo(("Main", true)));
        Assert.That(Player.Find("Tip")!.Get<Text>()!.Value, Is.Not.Empty.And.Not.StartsWith("Tips/"));
        Assert.That(Player.Find("Progress"), Is.Null, "no house loads");
        await Wait.Until(() => logo.Color.A == 0, Game.Running);
        Assert.That(Clock.Time - fadeStart, Is.EqualTo(0.3).Within(0.03));

        await Wait.Until(static () => Scene.FindFirst<SplashFadeRecyclable>() != null, Game.Running);
        await Reach<MainPage>();
        Assert.That(Scene.Find("Splash"), Is.Null);
        Assert.That(Scene.FindFirst<SplashFadeRecyclable>(), Is.Null);
        Assert.That(Scene.FindAll<Blocker>(), Is.Empty);
        Assert.That(MainTopBar.GetShowedCurrencies(), Is.SupersetOf([Currency.Bucks, Currency.Gems, Currency.Stars]).And.No.Member(Currency.Energy));
    });

    [Test]
    public void TheFirstStepsAreReportedByTheFirstRunOnly()
    {
        TrialLessons.Unlearn(TutorialId.Greeting);
        Run.Play(Reach<MainPage>);
        Assert.That(Funnel, Is.EqualTo(["0001:loading_showed", "0002:pellkit_initialized", "0004:migrated", "0010:tech_loaded", "0003:assets_initialized", "0020:app_initialized"]));
        Restart();
        TutorialDataManager.Instance.Data = new() { CompletedTutorialSteps = [.. Enum.GetValues<TutorialId>()] };
        Run.Play(Reach<MainPage>);
        Assert.That(Funnel, Is.Empty);
    }

    [Test]
    public void TheCountersStandAtTheirStoredValuesWhenTheStartUpEnds()
    {
        Run.Play(Reach<MainPage>);
        PlayerDataManager.Receive(120, Currency.Bucks, GamePlacement.Setup, CurrencyBarUpdateType.None);
        Restart();

        var seen = new List<(bool, int, int, bool)>();
        StartupManager.Inited += () => seen.Add((StartupManager.IsInitedOnce, MainTopBar.BucksBar.Value, MainTopBar.EnergyBar.Value, MainTopBar.BucksBar.IsAnimationPlaying));
        Run.Play(Reach<MainPage>);
        StartupManager.InitOnLoad();
        Assert.That(seen, Is.EqualTo([(true, 120, 200, false)]));
    }

    [Test]
    public void ANewProfilesEnergyShowsOnTheBoardWithoutCounting() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        var (amount, seen) = (MainTopBar.EnergyBar.AllBelow<Text>().First(t => t.Name == "Amount"), new HashSet<string>());
        for (var way = GoToBoard(); !way.IsCompleted; await Wait.NextFrame(Game.Running))
            seen.Add(amount.Value);
        Assert.That(seen, Is.EqualTo(["200"]));
        Assert.That((Player.Find("EnergyBar/Body/Amount") != null, Player.Find("EnergyBar/Body/Timer") != null), Is.EqualTo((true, false)));
    });

    [Test]
    public void AnInitialiserThatFailsEndsTheStartWithAWordAndSupportStillAnswers() => Run.Play(async () =>
    {
        ExpectedErrors.Add("TransitionManager.Init failed");
        TransitionManager.AddRule<MergePage>(new TrialRule { OnInit = static () => throw new InvalidDataException() });
        await Wait.Until(static () => BaseMessageBox.Top is SaveNotice { ViewState: ViewState.Opened }, Game.Running);
        Assert.That((StartupManager.IsInitedOnce, BasePage.IsOpened<LoadingPage>(), Run.Errors.Count()), Is.EqualTo((false, true, 1)));
        Assert.That(((SaveNotice)BaseMessageBox.Top!).ViewParam.Details, Is.EqualTo("TransitionManager"));
        await Player.Tap("Answer");
        await Wait.Until(static () => BaseMessageBox.Top is null, Game.Running);

        await Player.Tap("Support");
        await Wait.Until(static () => Scene.FindFirst<SupportScreen>() != null, Game.Running);
    });

    [Test]
    public void ARuleForTheMainPageGetsItsOpening() => Run.Play(async () =>
    {
        var (rule, isLoaded) = (new TrialRule(), false);
        TransitionManager.AddRule<MainPage>(rule);
        LoadingPage.Loaded += () => isLoaded = true;
        await Wait.Until(() => isLoaded, Game.Running);
        await Wait.Seconds(1, Game.Running);
        Assert.That(rule.Requests.Single(), Is.TypeOf<MainPage.MainPageParams>());
        Assert.That(BasePage.IsOpened<MainPage>(), Is.False);
    });

    [Test]
    public void TheBarShowsWhereTheHouseLoads() => Run.Play(async () =>
    {
        TutorialDataManager.CompleteTutorialStep(TutorialId.IntroCartoonStory2);
        var bar = await Player.See("ProgressGroup/Progress");
        Assert.That(bar.Get<ProgressBar>()!.Value, Is.EqualTo(1));
        await Reach<MainPage>();
    });

    [Test]
    public void WithoutATipItsLineIsHidden() => Run.Play(async () =>
    {
        TipsConfig.Instance.FromJson("""{ "_strings": [] }""");
        await Reach<LoadingPage>();
        Assert.That(Player.Find("Tip"), Is.Null);
    });

    [Test]
    public void ALockedPlayButtonStaysLocked() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        await Page.OpenAsync<Story.PhonePage>();
        await Page.OpenAsync<MainPage>(new MainPage.MainPageParams { PlayButtonLocked = true, MainTopBarSettings = MainTopBarSettings.Empty });
        await Player.Tap("Play");
        await Wait.Seconds(1, Game.Running);
        Assert.That(BasePage.IsOpened<MainPage>());
        Assert.That(MainTopBar.GetShowedCurrencies(), Is.Empty);
    });
}
