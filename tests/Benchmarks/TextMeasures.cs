/*
 * Builds benchmark cases for drawing text and images, each as a Measure with a setup function that
 * makes the scene objects and returns the action to be timed. The setup's work, such as creating
 * objects and long strings, thus stays outside that action. Actions that must cause a change keep
 * a frame counter in their closure and derive a new value from it at each call.
 */
using System.Numerics;
using Engine;
using Velmoran.UI;

namespace Lumora.Benchmarks;

/// <summary>Measures what texts and images cost while nothing changes, and when they do.</summary>
internal static class TextMeasures
{
    /// <summary>
    /// The phrase has 56 characters with its closing space, so repeats join as separate words and
    /// can wrap.
    /// </summary>
    private const string Words = "Merge two equal things and they turn into a better one. ";

    public static readonly Measure[] All =
    [
        new("300 texts and 300 images, nothing changes", () =>
        {
            new SceneObject("Camera") { Transform = { LocalPosition = new(0, 0, -50) } }.Add<Camera>().WorldWidth = 16;
            for (var i = 0; i < 300; i++)
            {
                Write("Coffee machine", outline: true);
                new SceneObject().Add<Image>().Size = Vector2.One;
            }
            return static () => Game.Current.Step();
        }, static () => new() { Gpu = new RecordingGpu() }),
        new("A price changes, with its gem and outline", () => Changing(Write("", outline: true), "25<s=1.15><q=Gems></s>", "30<s=1.15><q=Gems></s>")),
        new("An outlined title fades", () =>
        {
            // The alpha climbs from 0 to 199/255, about 0.78, in steps of one, then starts again,
            // so each call sets another colour.
            var (text, frame) = (Write("Notifications", outline: true), 0);
            return () => text.Color = Color.White with { A = frame++ % 200 / 255f };
        }),
        new("A nine-slice changes its size", () =>
        {
            var (image, frame) = (new SceneObject().Add<Image>(), 0);
            Json.Overwrite(image, """{ "_sprite": "UI/panel", "_type": "Sliced" }""");
            return () => image.Size = new(10 + frame++ % 10, 10);
        }),
        .. new[] { 100, 1_000, 10_000 }.Select(static count => new Measure($"{count:N0} characters on one line", () => Changing(Write(""), Long(count, 'a'), Long(count, 'b')))),
        .. new[] { 100, 1_000 }.Select(static count => new Measure($"{count:N0} characters that wrap", () =>
        {
            var text = Write("");
            text.LineBreaking = true;
            return Changing(text, Long(count, 'a'), Long(count, 'b'));
        })),
    ];

    private static Text Write(string value, bool outline = false)
    {
        var text = new SceneObject().Add<Text>();
        (text.RichText, text.Outline, text.OutlineData.Offset) = (true, outline, 0.08f);
        text.Boundary = new(9, 6);
        text.Value = value;
        return text;
    }

    private static Action Changing(Text text, string first, string second)
    {
        var frame = 0;
        // Two strings in turn make each call a real change, as the same string twice might be no
        // work.
        return () => text.Value = frame++ % 2 == 0 ? first : second;
    }

    /// <summary>
    /// For count 100 it joins 100 / 56 + 1 = 2 phrases, takes 99 characters from the second one on,
    /// and puts first before them. Texts for 'a' and 'b' thus differ in one character.
    /// </summary>
    private static string Long(int count, char first) => first + string.Concat(Enumerable.Repeat(Words, count / Words.Length + 1))[1..count];
}
