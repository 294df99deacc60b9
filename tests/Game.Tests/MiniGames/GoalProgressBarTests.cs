/*
 * Checks that the goal bar moves to its value and carries a matching face.
 */
using Lumora.MiniGames;

namespace Lumora.Tests;

public class GoalProgressBarTests : GameTest
{
    /// <summary>
    /// Values are held between 0.1 and 1, so 0 shows 0.1 and 7 shows 1.
    /// </summary>
    [TestCase(0, 0.1f, "face_unsure")]
    [TestCase(0.3f, 0.3f, "face_smile")]
    [TestCase(0.62f, 0.62f, "face_happy")]
    [TestCase(7, 1, "face_thrilled")]
    public void TheBarGoesToItsValueAndTheFaceRidesAlong(float value, float shown, string face) => Run.Play(async () =>
    {
        var bar = Resources.Load<GoalProgressBar>("MiniGames/Goal/Bar")!.Object.Copy().Get<GoalProgressBar>()!;
        bar.Init();
        Assert.That(bar.Value, Is.EqualTo(0.1f));
        bar.Value = value;
        await Wait.Seconds(0.4, Game.Running);
        var rider = bar.Object.Find("Rider")!;
        Assert.That((bar.Value, rider.GetBelow<Image>()!.Sprite!.Name), Is.EqualTo((shown, face)));
        // Zero is the middle: at 0.3 the rider sits 0.2 widths left of it.
        Assert.That(rider.Transform.LocalPosition.X, Is.EqualTo(bar.FillWidth * (shown - 0.5f)).Within(0.001f));
    });
}
