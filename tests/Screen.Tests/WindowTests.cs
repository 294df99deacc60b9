/*
 * Checks the desktop host against a real window: input the system sends, the picture's place in
 * the window, screenshots, window messages, the keyboard, data folders and start options. Most
 * tests open a WindowGame, drive frames through Play or Host.Step, and compare what the engine's
 * static state, such as Input or Screen, then holds. Hear is the shared path for mouse tests: it
 * runs xdotool while frames go on and collects the presses and releases.
 */
using Engine.Desktop;
using SDL;

namespace Lumora.Tests;

public class WindowTests
{
    /// <summary>
    /// A hundred clicks must give 200 events that strictly alternate, Down at even places and Up at
    /// odd ones, so a lost, doubled or swapped event fails the comparison. The pause is xdotool's
    /// delay between clicks in milliseconds; with 0 many clicks can fall into one frame.
    /// </summary>
    [Test]
    public void OfAHundredQuickClicksAHundredArrive([Values("0", "20")] string pause)
    {
        using var game = new WindowGame(isManaged: true);
        var heard = Hear(game, ["mousemove", "--window", "%1", "200", "300", "click", "--repeat", "100", "--delay", pause, "1"]);

        Assert.That(heard.Select(e => e.Phase), Is.EqualTo(Enumerable.Range(0, 200).Select(i => i % 2 == 0 ? PointerPhase.Down : PointerPhase.Up)));
    }

    [Test]
    public void AWideWindowShowsTheGameInItsMiddleAndOnlyThereCanBePressed()
    {
        // The game takes 300 of the 1000 pixels, which leaves a margin of (1000 - 300) / 2 = 350
        // on each side. The click at x 100 lands in the margin and must not be heard. The one at
        // 360 becomes 360 - 350 = 10, and 100 from the top becomes 400 - 100 = 300 from the
        // bottom.
        using var game = new WindowGame(start: new StartOptions { Size = (1000, 400) });
        Assert.That((Screen.Width, Screen.Height), Is.EqualTo((300, 400)));
        var heard = Hear(game, ["mousemove", "--window", "%1", "100", "100", "click", "1", "mousemove", "--window", "%1", "360", "100", "click", "1"]);

        Assert.That(heard.Select(e => (e.Phase, e.Position)), Is.EqualTo(
            new[] { (PointerPhase.Down, new Vector2(10, 300)), (PointerPhase.Up, new(10, 300)) }));
    }

    [Test]
    public void TheLastFrameIsKeptAsAPicture()
    {
        // The file lies outside the game's data folder, because disposing the game deletes that
        // folder before the picture is read.
        var file = Path.Combine(Path.GetTempPath(), $"{Guid.NewGuid()}.png");
        using (var game = new WindowGame(start: new StartOptions { Size = (270, 480), Frames = 3, Screenshot = file }))
        {
            new SceneObject("Camera").Add<Camera>().Background = new Color(1, 0, 0, 1);
            // With Frames set to 3 the third step returns false, which tells the caller to stop.
            Assert.That((game.Host.Step(), game.Host.Step(), game.Host.Step()), Is.EqualTo((true, true, false)));
        }
        using var picture = SkiaSharp.SKBitmap.Decode(file);
        File.Delete(file);
        Assert.That((picture.Width, picture.Height, picture.GetPixel(100, 100)), Is.EqualTo((270, 480, SkiaSharp.SKColors.Red)));
    }

    [Test]
    public void TheWindowTellsOfItsFocusOfPausesAndOfTheEnd()
    {
        var heard = new List<string>();
        using (var game = new WindowGame())
        {
            Application.FocusChanged += focus => heard.Add($"focus {focus}");
            Application.PauseChanged += paused => heard.Add($"paused {paused}");
            Application.Quitting += () => heard.Add("quitting");
            // Pushed events wait in SDL's queue until the next step, so both of these are heard
            // within one frame and in this order.
            Push(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST);
            Push(SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED);
            Assert.That(game.Host.Step());
            Push(SDL_EventType.SDL_EVENT_WINDOW_RESTORED);
            Push(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED);
            Assert.That(game.Host.Step());
            Push(SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED);
            Assert.That(game.Host.Step(), Is.False);
        }
        // The list is compared after the host is disposed, so messages raised while it shuts down
        // count as well.
        Assert.That(heard, Is.EqualTo(["focus False", "paused True", "paused False", "focus True", "paused True", "quitting"]));

        static unsafe void Push(SDL_EventType type)
        {
            // SDL copies the event into its queue, so a local variable is enough here.
            var e = new SDL_Event { type = (uint)type };
            SDL3.SDL_PushEvent(&e);
        }
    }

    [Test]
    public void ThePlayerTapsAndLooksInTheWindowToo()
    {
        using var game = new WindowGame();
        new SceneObject("Camera").Add<Camera>();
        var button = new SceneObject("Button");
        button.Add<BoxCollider2D>();
        button.Transform.Position = new(1, 2, 3);
        var file = Path.Combine(game.Data, "screen.png");
        game.Play(async () =>
        {
            // The tap is not awaited yet: its Down is only among the events of the next frame, and
            // has to be read before the tap goes on to its Up.
            var tap = new Player().Tap("Button");
            await Wait.NextFrame(Game.Running);
            var place = Input.Events.Single(e => e.Phase == PointerPhase.Down).Position;
            // The screen is 540 by 960 with its middle at (270, 480). The button at (1, 2) is
            // expected 96 pixels per unit from there, at (366, 672).
            Assert.That(Vector2.Distance(place, new(270 + 96, 480 + 192)), Is.LessThan(0.01));
            await tap;
            Assert.That(await Player.TakePicture(file));
        });
        Assert.That(new FileInfo(file).Length, Is.Positive);
    }

    [Test]
    public void TypingReachesTheOpenKeyboard()
    {
        using var game = new WindowGame();
        game.Play(async () =>
        {
            await WindowGame.InWindow("windowfocus");
            // The text starts as "Mi"; "a" and "x" make it "Miax", BackSpace takes the "x" away,
            // and Return ends the input, which the wait below looks for.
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
        // A separator at the end makes a different string for the same folder, so comparing the
        // paths as plain text would not be enough.
        var start = new StartOptions { Data = game.Data + Path.DirectorySeparatorChar };
        Assert.That(() => new DesktopHost(new GameOptions(), start), Throws.TypeOf<StartException>().With.Message.Contains(game.Data));

        if (OperatingSystem.IsWindows())
            return;
        using var elsewhere = new ContentFolder();
        // The link stands for the parent folder, so the last part of the path is a real folder and
        // only resolving the parts before it shows that both are the same.
        var link = Directory.CreateSymbolicLink(Path.Combine(elsewhere.Path, "link"), Path.GetDirectoryName(game.Data)!);
        start = new() { Data = Path.Combine(link.FullName, Path.GetFileName(game.Data)) };
        Assert.That(() => new DesktopHost(new GameOptions(), start), Throws.TypeOf<StartException>());
    }

    [Test]
    public void TheDesktopAnswersForItself()
    {
        using var game = new WindowGame();
        Assert.That(Device.FreeStorage, Is.InRange(1, Device.TotalStorage));
        Assert.That(Device.Locale, Does.Match("^[a-z]{2,3}(-[A-Z]{2})?$"));
        Assert.That(Device.Memory, Is.Positive);
    }

    /// <summary>
    /// The last word is the wrong value or, for "--data" without one, the option itself; the
    /// message has to contain it.
    /// </summary>
    [TestCase("--size", "540")]
    [TestCase("--frames", "-3")]
    [TestCase("--inset", "0,40")]
    [TestCase("--data")]
    [TestCase("--fullscreen", "yes")]
    public void AWrongOptionIsNamed(params string[] words) =>
        Assert.That(() => StartOptions.Parse(words), Throws.TypeOf<StartException>().With.Message.Contains(words[^1]));

    // The presses and releases that arrive while the system moves the mouse, and in the frames after.
    private static List<PointerEvent> Hear(WindowGame game, string[] words)
    {
        var heard = new List<PointerEvent>();
        game.Play(async () =>
        {
            var play = WindowGame.InWindow(words);
            // The count falls only once xdotool has ended, so ten more frames run for events that
            // are still on their way.
            for (var rest = 10; rest > 0; rest -= play.IsCompleted ? 1 : 0)
            {
                await Wait.NextFrame(Game.Running);
                heard.AddRange(Input.Events.Where(e => e.Phase != PointerPhase.Moved));
            }
            // The task has ended by now; awaiting it passes on a failure of xdotool.
            await play;
        });
        return heard;
    }
}
