/*
 * Checks that the welcome panel answers a quick click with one sound, a wave and a growing scale.
 */
namespace Lumora.Tests;

public class WelcomeTests : GameTest
{
    [Test]
    public void AClickShorterThanAFrameIsAnsweredInThatFrame()
    {
        Scene.Load("Scenes/Welcome");
        Run.Step();
        var panel = Scene.FindFirst<WelcomePanel>()!;
        // Both events are fed before the next step, so one frame has to handle press and release
        // together.
        foreach (var phase in new[] { PointerPhase.Down, PointerPhase.Up })
            Input.Feed(new(phase, 0, 0, Player.PlaceOf(panel.Object), false));
        Run.Step();
        Assert.That(Scene.FindAll<SoundSource>().Count(s => s.IsPlaying), Is.EqualTo(1));
        Assert.That(panel.GetBelow<SkeletonAnimation>()!.State.GetCurrent(0)!.Clip.Name, Is.EqualTo("Wave"));
        Run.Step(15);
        Assert.That(panel.Transform.LocalScale.X, Is.GreaterThan(1.04));
    }
}
