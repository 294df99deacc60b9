using System.Numerics;
using Engine;
using Engine.Desktop;

public class WindowTests
{
    [Test]
    public void OfAHundredQuickClicksAHundredArrive()
    {
        using var game = new WindowGame();
        var heard = Hear(game, ["mousemove", "--window", "%1", "200", "300", "click", "--repeat", "100", "--delay", "0", "1"]);

        Assert.That(heard.Select(e => e.Phase), Is.EqualTo(Enumerable.Range(0, 200).Select(i => i % 2 == 0 ? PointerPhase.Down : PointerPhase.Up)));
    }

    [Test]
    public void AWideWindowShowsTheGameInItsMiddleAndOnlyThereCanBePressed()
    {
        using var game = new WindowGame(start: new StartOptions { Size = (1000, 400) });
        Assert.That((Screen.Width, Screen.Height), Is.EqualTo((300, 400)));
        var heard = Hear(game, ["mousemove", "--window", "%1", "100", "100", "click", "1", "mousemove", "--window", "%1", "360", "100", "click", "1"]);

        Assert.That(heard.Select(e => (e.Phase, e.Position)), Is.EqualTo(
            new[] { (PointerPhase.Down, new Vector2(10, 300)), (PointerPhase.Up, new(10, 300)) }));
    }

    [Test]
    public void TheLastFrameIsKeptAsAPicture()
    {
        var file = Path.Combine(Path.GetTempPath(), $"{Guid.NewGuid()}.png");
        using (var game = new WindowGame(start: new StartOptions { Size = (270, 480), Frames = 3, Screenshot = file }))
        {
            new SceneObject("Camera").Add<Camera>().Background = new Color(1, 0, 0, 1);
            Assert.That((game.Host.Step(), game.Host.Step(), game.Host.Step()), Is.EqualTo((true, true, false)));
        }
        using var picture = SkiaSharp.SKBitmap.Decode(file);
        File.Delete(file);
        Assert.That((picture.Width, picture.Height, picture.GetPixel(100, 100)), Is.EqualTo((270, 480, SkiaSharp.SKColors.Red)));
    }

    [Test]
    public void TypingReachesTheOpenKeyboard()
    {
        using var game = new WindowGame();
        game.Play(async () =>
        {
            await WindowGame.InWindow("windowfocus");
            var keyboard = OnScreenKeyboard.Open("Mi");
            await Wait.Frames(2, Game.Running);
            await WindowGame.Xdotool("key", "a", "x", "BackSpace", "Return");
            await Wait.Until(() => !keyboard.Active, Game.Running);
            Assert.That(keyboard.Text, Is.EqualTo("Mia"));
        });
    }

    [Test]
    public void ASecondGameDoesNotTouchTheDataOfTheFirst()
    {
        using var game = new WindowGame();
        var start = new StartOptions { Data = game.Data + Path.DirectorySeparatorChar };
        Assert.That(() => new DesktopHost(new GameOptions(), start), Throws.TypeOf<StartException>().With.Message.Contains(game.Data));
    }

    [Test]
    public void TheDesktopAnswersForItself()
    {
        using var game = new WindowGame();
        Assert.That(Device.FreeStorage, Is.InRange(1, Device.TotalStorage));
        Assert.That(Device.Locale, Does.Match("^[a-z]{2,3}(-[A-Z]{2})?$"));
        Assert.That(Device.Memory, Is.Positive);
    }

    [TestCase("--size", "540")]
    [TestCase("--frames", "-3")]
    [TestCase("--data")]
    [TestCase("--fullscreen", "yes")]
    public void AWrongOptionIsNamed(params string[] words) =>
        Assert.That(() => StartOptions.Parse(words), Throws.TypeOf<StartException>().With.Message.Contains(words[^1]));

    // Presses and releases that arrive while the system moves the mouse, and in the frames after.
    private static List<PointerEvent> Hear(WindowGame game, string[] words)
    {
        var heard = new List<PointerEvent>();
        game.Play(async () =>
        {
            var play = WindowGame.InWindow(words);
            for (var rest = 10; rest > 0; rest -= play.IsCompleted ? 1 : 0)
            {
                await Wait.NextFrame(Game.Running);
                heard.AddRange(Input.Events.Where(e => e.Phase != PointerPhase.Moved));
            }
            await play;
        });
        return heard;
    }
}
