/*
 * Checks weighted and plain random picks by replacing the shared random source with one that gives
 * a chosen number.
 */
namespace Lumora.Tests;

public class ChanceTests : GameTest
{
    /// <summary>A source of random numbers that returns the same number at each draw.</summary>
    private sealed class Fixed(int value) : Random
    {
        /// <summary>
        /// Stays within the asked range as a real source would; the upper bound is exclusive.
        /// </summary>
        public override int Next(int minValue, int maxValue) => Math.Clamp(value, minValue, maxValue - 1);
    }

    /// <summary>
    /// Weights are taken off the draw until it falls below zero: for 3, 0, 2 a draw of 3 goes 0, 0,
    /// -2 and picks index 2. If all are zero, the result is the length of the list.
    /// </summary>
    [TestCase(new[] { 3, 0, 2 }, new[] { 0, 0, 0, 2, 2 })]
    [TestCase(new[] { 0, 5, 0 }, new[] { 1, 1, 1, 1, 1 })]
    [TestCase(new[] { 0, 0 }, new[] { 2 })]
    public void TheListFormEndsBelowZero(int[] weights, int[] picks)
    {
        for (var draw = 0; draw < picks.Length; draw++)
        {
            Chance.Source = new Fixed(draw);
            Assert.That(weights.WeightBasedRandomIndex(), Is.EqualTo(picks[draw]));
        }
    }

    /// <summary>
    /// Here reaching zero is enough, so a weight of 3 wins four draws, 0 to 3, and a first entry of
    /// weight 0 still wins draw 0.
    /// </summary>
    [TestCase(3, 2, "AAAAB")]
    [TestCase(0, 5, "ABBBB")]
    [TestCase(2, 1, "AAA")]
    public void TheMapFormEndsAtZero(int a, int b, string picks)
    {
        var weights = new Dictionary<char, int> { ['A'] = a, ['B'] = b };
        for (var draw = 0; draw < picks.Length; draw++)
        {
            Chance.Source = new Fixed(draw);
            Assert.That(weights.WeightBasedRandomIndex(), Is.EqualTo(picks[draw]));
        }
    }

    [Test]
    public void AskingForEverythingWithoutRepeatsKeepsTheOrder()
    {
        int[] all = [1, 2, 3];
        Assert.That(all.RandomRange(5, unique: true), Is.EqualTo(all));
        Assert.That(all.RandomRange(2, unique: true), Is.Unique.And.SubsetOf(all));
        Assert.That(all.RandomRange(5, unique: false), Has.Count.EqualTo(5));
    }
}
