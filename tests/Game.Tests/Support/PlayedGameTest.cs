using Lumora.Merge;

namespace Lumora.Tests;

/// <summary>The game as a player starts it: each test begins at the splash of a new profile, and an error in the log fails it.</summary>
public abstract class PlayedGameTest : GameTest
{
    /// <summary>Parts of the errors that the test expects in the log.</summary>
    protected List<string> ExpectedErrors { get; } = [];
    protected Player Player { get; } = new();

    protected override GameOptions Options => base.Options with { FirstScene = SplashScreen.Address };

    [SetUp]
    public void ExpectNoErrors() => ExpectedErrors.Clear();

    [TearDown]
    public void ReadTheLog() => Assert.That(Run.Errors.Where(e => !ExpectedErrors.Exists(e.Contains)), Is.Empty);

    /// <summary>Waits until the page is open and takes touches.</summary>
    protected static Task Reach<T>() where T : BasePage => Wait.Until(static () => BasePage.IsOpened<T>() && !BasePage.OpenInProgress, Game.Running);

    /// <summary>Opens the board with the main page's button, from the splash or from the main page.</summary>
    protected async Task GoToBoard()
    {
        await Reach<MainPage>();
        await Player.Tap("Play");
        await Reach<MergePage>();
    }

    protected async Task GoHome()
    {
        await Player.Tap("HomeButton");
        await Reach<MainPage>();
    }

    /// <summary>All texts that are visible on a view.</summary>
    protected static string[] Words(Component view) => [.. view.AllBelow<Text>(inactive: false).Select(static text => text.Value)];
}
