using System.Numerics;

namespace Engine;

/// <summary>Draws into textures and the screen without a camera. Without a GPU it does nothing.</summary>
public static class Graphics
{
    private sealed class Stamp
    {
        public readonly Mesh Mesh = new();
        public readonly DrawList List = new();
        public readonly Material[] Materials = [.. Enum.GetValues<Blend>().Select(static blend => new Material(Material.Default) { Blend = blend })];
    }

    /// <summary>Raised in each frame before the first camera draws, also without a GPU.</summary>
    public static event Action BeforeRender
    {
        add => Painter.Current.BeforeRender += value;
        remove => Painter.Current.BeforeRender -= value;
    }

    /// <summary>
    /// Draws one texture over the whole of another, or of the screen, through a pass of the material's shader. It replaces what was there, unless the
    /// material's blending says otherwise.
    /// </summary>
    public static void Blit(Texture from, RenderTexture? to, Material? material = null, int pass = 0)
    {
        var painter = Painter.Current;
        if (painter.Gpu is not { } gpu)
            return;
        from.Use(painter, gpu);
        material?.Properties.UseTextures(painter, gpu);
        var (target, area) = painter.Aim(to, to == null ? new(0, 0, Screen.Width, Screen.Height) : new(0, 0, to.Width, to.Height));
        Blend? blend = material is { Blend: not Blend.Normal } ? material.Blend : null;
        gpu.Pass(from.Handle, new(from.Width, from.Height), target, area, material?.Shader, pass, material?.Properties, blend);
    }

    /// <summary>Fills the whole texture with one colour.</summary>
    public static void Clear(RenderTexture texture, Color color)
    {
        if (Painter.Current.Gpu is not null)
            Draw(Game.Current.Part<Stamp>().List, texture, color);
    }

    /// <summary>Paints a sprite into a texture, on top of what that shows, to merge pictures or to wipe something away.</summary>
    /// <param name="center">The middle of the sprite, in pixels of the texture from the lower left.</param>
    /// <param name="size">The size of the sprite, in pixels of the texture.</param>
    /// <param name="angle">The rotation of the sprite in degrees, anticlockwise.</param>
    public static void Paint(RenderTexture texture, Sprite sprite, Vector2 center, Vector2 size, float angle = 0, Color? tint = null, Blend blend = Blend.Normal)
    {
        if (Painter.Current.Gpu is null)
            return;
        var stamp = Game.Current.Part<Stamp>();
        SpriteShape.Build(stamp.Mesh, sprite, SpriteDrawMode.Simple, size, tint ?? Color.White, false, false);
        // The sprite is laid out around its pivot, while the given place means its middle.
        var middle = (0.5f * sprite.Size - sprite.Pivot) / sprite.Size * size;
        var place = Matrix4x4.CreateTranslation(new(-middle, 0)) * Matrix4x4.CreateRotationZ(angle * MathF.PI / 180) * Matrix4x4.CreateTranslation(new(center, 0));
        stamp.List.Add(stamp.Mesh, place, DrawStep.Content, stamp.Materials[(int)blend], null, sprite.Texture, SpriteMasking.None);
        Draw(stamp.List, texture, null);
    }

    internal static void RenderFrame() => Painter.Current.RenderFrame();

    private static void Draw(DrawList list, RenderTexture texture, Color? background)
    {
        Painter.Current.Draw(list, PixelView(texture.Width, texture.Height), texture, new(0, 0, texture.Width, texture.Height), background);
        list.Clear();
    }

    /// <summary>The transform from pixels, counted from the lower left, into the box of -1 to 1 that the GPU draws.</summary>
    internal static Matrix4x4 PixelView(int width, int height) => new(2f / width, 0, 0, 0, 0, 2f / height, 0, 0, 0, 0, 1, 0, -1, -1, 0, 1);
}
