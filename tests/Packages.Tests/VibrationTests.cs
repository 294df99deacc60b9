/*
 * Checks which pulses Vibrator.Haptic plays for each feedback, by listening to
 * Device.Vibration.Played in a game started for the test. A pulse is written as
 * milliseconds/strength, so "0/0 20/40" is an empty pulse followed by 20 ms at strength 40.
 */
using Engine;
using Trying;

namespace Velmoran.Tests;

public class VibrationTests
{
    [TestCase(HapticType.Selection, "20/40")]
    [TestCase(HapticType.Success, "0/0 20/40 20/0 80/255")]
    [TestCase(HapticType.Warning, "0/0 80/255 20/0 40/120")]
    [TestCase(HapticType.Failure, "0/0 40/120 20/0 40/120 20/0 80/255 20/0 20/40")]
    [TestCase(HapticType.LightImpact, "0/0 20/40")]
    [TestCase(HapticType.MediumImpact, "0/0 40/120")]
    [TestCase(HapticType.HeavyImpact, "0/0 80/255")]
    public void EachFeedbackHasItsPulses(HapticType type, string pulses)
    {
        using var game = new TestGame();
        var felt = "";
        // Each pattern replaces the one before, so the last one played is compared, and silence
        // leaves the empty string.
        Device.Vibration.Played += parts => felt = string.Join(' ', parts.Select(p => $"{p.Milliseconds}/{p.Strength}"));
        Vibrator.Haptic(type, false);
        Assert.That(felt, Is.EqualTo(pulses));
    }

    [Test]
    public void AnUnknownFeedbackIsRefusedByName()
    {
        using var game = new TestGame();
        // A failure raised here is not the exception expected below, so any shaking fails the
        // test.
        Device.Vibration.Played += _ => Assert.Fail("It shook");
        Assert.That(() => Vibrator.Haptic((HapticType)7, true), Throws.InstanceOf<ArgumentOutOfRangeException>().With.Property("ParamName").EqualTo("hapticType"));
    }
}
