namespace Lumora;

/// <summary>Moves the bright band that sweeps across an image. Images share the material, but each has its own position and angle.</summary>
internal static class Shine
{
    private static readonly int Position = Shader.PropertyId("_shinyPosition");
    private static readonly int Angle = Shader.PropertyId("_angle");

    public static void SetShine(this Image image, float position, float angle)
    {
        image.Block.SetFloat(Angle, angle);
        image.MoveShine(position);
    }

    public static Tween DOShine(this Image image, float end) => Sweep(image, () => image.Block.GetFloat(Position), end).EndWith(image);

    /// <summary>Repeats the sweep until the tween is killed, without creating garbage.</summary>
    public static Tween RepeatShine(this Image image, float start, float end, float delay, float pause) => new Sequence()
        .Append(Sweep(image, () => start, end)).Call(() => image.MoveShine(start)).Interval(pause).After(delay).Loop(-1).EndWith(image);

    public static bool IsShineAt(this Image image, float position) => image.Block.GetFloat(Position) == position;

    private static Tween Sweep(Image image, Func<float> start, float end) => Tween.Float(start, image.MoveShine, end, 0.8).With(Eases.OutSine);

    private static void MoveShine(this Image image, float position)
    {
        image.Block.SetFloat(Position, position);
        image.MeshRenderer.SetProperties(image.Block);
    }
}
