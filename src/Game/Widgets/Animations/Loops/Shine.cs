namespace Lumora;

/// <summary>The bright band that sweeps across an image. Each image sets its own; they share the material.</summary>
internal static class Shine
{
    private static readonly int Position = Shader.PropertyId("_shinyPosition");
    private static readonly int Angle = Shader.PropertyId("_angle");

    public static void SetShine(this Image image, float position, float angle)
    {
        image.Block.SetFloat(Angle, angle);
        image.MoveShine(position);
    }

    public static Tween DOShine(this Image image, float end) =>
        Tween.Float(() => image.Block.GetFloat(Position), image.MoveShine, end, 0.8).With(Eases.OutSine).EndWith(image);

    private static void MoveShine(this Image image, float position)
    {
        image.Block.SetFloat(Position, position);
        image.MeshRenderer.SetProperties(image.Block);
    }
}
