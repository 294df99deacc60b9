using Lumora.Scenes;

namespace Lumora.Tests;

/// <summary>The bases of all views on screen: a board with its top bar, two popups and a box.</summary>
public abstract class ShellTest : GameTest
{
    /// <summary>Parts of the errors that the test expects in the log.</summary>
    protected List<string> ExpectedErrors { get; } = [];
    protected Player Player { get; } = new();

    protected static int TopBar => MainTopBar.BucksBar.Object.Layer;

    [SetUp]
    public void ShowTheBoard()
    {
        ExpectedErrors.Clear();
        Resources.Load<SceneObject>("UI/Cameras")!.Copy();
        ShellScene.Prepare();
        Run.Play(() => Page.OpenAsync<BoardPage>());
    }

    [TearDown]
    public void ReadTheLog() => Assert.That(Run.Errors.Where(e => !ExpectedErrors.Exists(e.Contains)), Is.Empty);

    protected void Open<T>(ViewParam? param = null) where T : View
    {
        if (typeof(T).IsSubclassOf(typeof(BasePopup)))
            BasePopup.Open(typeof(T), param, false);
        else
            BaseMessageBox.Open(typeof(T), param);
        Rest();
    }

    protected void Close<T>() where T : View
    {
        if (typeof(T).IsSubclassOf(typeof(BasePopup)))
            BasePopup.GetPopup(typeof(T))!.Close();
        else
            BaseMessageBox.GetMessageBox(typeof(T))!.Close();
        Rest();
    }

    /// <summary>Lets the game run, by default for longer than any view takes to open or close.</summary>
    protected void Rest(double seconds = 0.8) => Run.Step((int)Math.Round(seconds * 60));
}
