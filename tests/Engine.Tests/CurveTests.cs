/*
 * Checks the values that change over time: curves, gradients and the ranges built from them for
 * particles. Each test builds its values in code and compares single evaluations with results
 * worked out by hand, at the keys, between them and outside them.
 */
namespace Engine.Tests;

public class CurveTests
{
    /// <summary>
    /// Level slopes put the middle of the first stretch at 3. The infinite slope leaving the second
    /// key holds 4 until the last key is reached, where the value jumps to 0.
    /// </summary>
    [TestCase(-1, 2)]
    [TestCase(0, 2)]
    [TestCase(0.5f, 3)]
    [TestCase(1, 4)]
    [TestCase(1.999f, 4)]
    [TestCase(2, 0)]
    [TestCase(9, 0)]
    public void ACurveGoesThroughItsKeysStaysLevelOutsideAndSteps(float time, float value)
    {
        var curve = new Curve(new(0, 2), new(1, 4, 0, float.PositiveInfinity), new(2, 0));
        Assert.That(curve.Evaluate(time), Is.EqualTo(value).Within(1e-5));
        Assert.That(curve.Length, Is.EqualTo(2));
    }

    [Test]
    public void SlopesLeadACurveBetweenItsKeys()
    {
        Assert.That(Curve.Line(1, 10, 3, 20).Evaluate(1.5f), Is.EqualTo(12.5).Within(1e-5));
        // Slopes count per second, however far apart the keys are.
        Ease bump = new Curve(new(0, 0, 0, 2), new(2, 0, -2, 0));
        // Midway between two keys of value 0 the height is (2 - -2) * 2 / 8 = 1, where the second
        // 2 is the gap in seconds.
        Assert.That(bump(1), Is.EqualTo(1).Within(1e-5));
    }

    [Test]
    public void AGradientBlendsOrHoldsItsColoursAndHasItsOwnAlpha()
    {
        Color red = new(1, 0, 0), blue = new(0, 0, 1);
        var gradient = new Gradient([new(0.2f, red), new(0.6f, blue)], [new(0, 0), new(1, 1)]);
        Assert.That(gradient.Evaluate(0), Is.EqualTo(red with { A = 0 }));
        var middle = gradient.Evaluate(0.4f);
        // Time 0.4 is halfway between the colour keys at 0.2 and 0.6, while alpha has its own keys
        // at 0 and 1 and so is 0.4.
        Assert.That((middle.R, middle.B, middle.A), Is.EqualTo((0.5f, 0.5f, 0.4f)).Using<(float, float, float)>(
            (a, b) => Math.Abs(a.Item1 - b.Item1) + Math.Abs(a.Item2 - b.Item2) + Math.Abs(a.Item3 - b.Item3) < 1e-5));
        Assert.That(gradient.Evaluate(2), Is.EqualTo(blue));

        gradient.Mode = GradientMode.Fixed;
        // Fixed mode shows the colour of the next key, not of the one already passed.
        Assert.That(gradient.Evaluate(0.4f), Is.EqualTo(blue));
        Assert.That(new Gradient().Evaluate(0.5f), Is.EqualTo(Color.White));
        Assert.That(new Gradient(red, blue, red).Evaluate(0.5f), Is.EqualTo(blue));
    }

    [Test]
    public void ParticleValuesLieBetweenTheirEnds()
    {
        MinMaxCurve fix = 3, grown = Curve.Line(0, 0, 1, 10);
        var range = MinMaxCurve.Between(Curve.Constant(2), Curve.Line(0, 0, 1, 10));
        // The second argument picks the place between the two ends: a quarter of the way from 4 to
        // 2 is 3.5, and halfway between 2 and 10 is 6.
        Assert.That((fix.Evaluate(0.5f, 0.5f), grown.Evaluate(0.5f, 0), MinMaxCurve.Between(4, 2).Evaluate(0, 0.25f), range.Evaluate(1, 0.5f)),
            Is.EqualTo((3f, 5f, 3.5f, 6f)));

        var gradient = new Gradient(Color.Black, Color.White);
        // OneOf looks the colour up by the second argument and ignores the time, whereas the plain
        // conversion on the next line does the opposite.
        Assert.That(MinMaxGradient.OneOf(gradient).Evaluate(0, 1), Is.EqualTo(Color.White));
        Assert.That(((MinMaxGradient)gradient).Evaluate(0, 1), Is.EqualTo(Color.Black));
        Assert.That(MinMaxGradient.Between(gradient, new Gradient(Color.Black)).Evaluate(1, 0.5f).R, Is.EqualTo(0.5f));
    }
}
