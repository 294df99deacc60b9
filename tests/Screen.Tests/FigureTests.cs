/*
 * Draws the figure in a window and compares single pixels of saved pictures: first the bare wall
 * above her head, then the same spot with a bun, and her raised arm. The arm's place is worked out
 * from the skeleton, so the check follows the pose.
 */
using Engine.Desktop;
using SkiaSharp;

namespace Lumora.Tests;

public class FigureTests
{
    [Test]
    public void NolaWavesAndChangesHerHair()
    {
        using var game = new WindowGame(TrialContent.WithoutRemote, new StartOptions { Size = (540, 960), Scene = "Trials/Nola" });
        var nola = Scene.FindFirst<SkeletonAnimation>()!;
        var aboveHerHead = new Vector3(1, 17.1f, 0);
        game.Host.Step();
        Assert.That(Look(aboveHerHead), Is.EqualTo(new SKColor(0xFF, 0xF2, 0xE6)), "the wall");

        // Without mixing, the pose at 0.6 is purely that of the wave.
        nola.SetAnimation(0, "Wave", false).MixDuration = 0;
        nola.Update(0.6f);
        nola.Wear("Head/Hairstyles/Bun", "Head/Lumora/Fresh", "Head/Noses/Small", "Costumes/Blouse");
        // Stops the animation, so that the next step draws the very pose that the bone is read
        // from.
        nola.Enabled = false;
        game.Host.Step();

        Assert.That(Look(aboveHerHead).Blue, Is.LessThan(0xB0), "a bun");
        var forearm = nola.Skeleton.FindBone("forearmR")!;
        // Half of the bone's tip is its middle in its own space, and World carries it into the
        // scene.
        var middle = Vector2.Transform(forearm.Data.Tip / 2, forearm.World);
        Assert.That(middle.Y, Is.GreaterThan(11.5f));
        Assert.That(Look(new(middle, 0)), Is.EqualTo(new SKColor(0xFB, 0xD0, 0xB2)), "her raised arm");

        SKColor Look(Vector3 place)
        {
            var file = Path.Combine(game.Data, "look.png");
            game.Host.SavePicture(file);
            using var picture = SKBitmap.Decode(file);
            var pixel = Camera.All[0].WorldToScreen(place);
            // Screen Y counts from the bottom and picture rows from the top: at a height of 960, Y
            // 0 is row 959.
            return picture.GetPixel((int)pixel.X, picture.Height - 1 - (int)pixel.Y);
        }
    }
}
