/*
 * Checks that the launch picture gives way to the splash without a visible jump. One test follows
 * the moment when the logo first shows, and the other compares the picture file with a drawn
 * splash.
 */
using SkiaSharp;

namespace Lumora.Tests;

public class LaunchPictureTests
{
    private static readonly string Launch = Path.Combine(AppContext.BaseDirectory, "launch.jpg");

    private static GameOptions Shipped => new() { BeforeFirstScene = Startup.BeforeFirstScene, FirstScene = SplashScreen.Address, AfterFirstScene = Startup.AfterFirstScene };

    [Test]
    public void NoFrameIsDrawnUntilTheSplashTakesOver()
    {
        using var game = new WindowGame(Shipped, launch: new(Launch));
        var logo = Scene.FindFirst<SplashScreen>()!.GetBelow<SpriteRenderer>()!;
        game.Host.Step();
        Assert.That(logo.IsVisible, Is.False);
        game.Play(() => Wait.Until(() => logo.IsVisible, Game.Running));
        // Read at the first moment the logo is visible: it must be opaque already, not fading in,
        // with the loading page open.
        Assert.That((logo.Color.A, BasePage.IsOpened<LoadingPage>()), Is.EqualTo((1, true)));
    }

    [Test]
    public void TheLaunchPictureLooksLikeTheSplash()
    {
        var file = Path.Combine(Path.GetTempPath(), $"{Guid.NewGuid()}.png");
        // One frame is drawn and saved, and the game is closed before the file is read.
        using (var game = new WindowGame(Shipped, new() { Size = (360, 783), Frames = 1, Screenshot = file }))
            game.Host.Step();
        using var splash = SKBitmap.Decode(file);
        File.Delete(file);
        using var whole = SKBitmap.Decode(Launch);
        // Brought to the splash's size and pixel format, so that the bytes pair up one to one.
        using var launch = whole.Resize(splash.Info, new SKSamplingOptions(SKFilterMode.Linear));

        // The mean over all bytes, on a scale of 255. A limit of 2 leaves room for JPEG loss and
        // scaling.
        var difference = splash.Bytes.Zip(launch.Bytes, static (a, b) => Math.Abs(a - b)).Average();
        Assert.That(difference, Is.LessThan(2), "take the picture anew, as docs/home.md says");
    }
}
