using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A texture that cameras and full-screen passes draw into.</summary>
public sealed class RenderTexture : Texture
{
    private sealed class Store
    {
        public readonly List<RenderTexture> Free = [];
    }

    /// <summary>The number of free textures in the store, enough for a blur that halves its picture step by step.</summary>
    private const int MostFree = 8;
    /// <summary>
    /// The frames for which a free texture is kept. A blur that fades in leaves one of each size behind, and the next may be minutes away.
    /// </summary>
    private const int FramesFree = 60;

    private long _freeSince;

    public RenderTexture(int width, int height) : base(width, height) { }

    private protected override TextureKind Kind => TextureKind.Target;

    /// <summary>
    /// Takes a texture of this size from a store. It still shows what was drawn before. Give it back with <see cref="ReleaseTemporary"/>.
    /// </summary>
    public static RenderTexture GetTemporary(int width, int height)
    {
        var free = Game.Current.Part<Store>().Free;
        var index = free.Count - 1;
        while (index >= 0 && (free[index].Width != width || free[index].Height != height))
            index--;
        if (index < 0)
            return new(width, height);
        var texture = free[index];
        free.RemoveAt(index);
        return texture;
    }

    public static void ReleaseTemporary(RenderTexture? texture)
    {
        var free = Game.Current.Part<Store>().Free;
        if (texture == null || free.Contains(texture))
            return;
        texture._freeSince = Clock.Frame;
        free.Add(texture);
        if (free.Count <= MostFree)
            return;
        free[0].Destroy();
        free.RemoveAt(0);
    }

    /// <summary>Destroys the free textures that nobody has taken for a while.</summary>
    internal static void DropIdle()
    {
        var free = Game.Current.Part<Store>().Free;
        while (free.Count > 0 && Clock.Frame - free[0]._freeSince > FramesFree)
        {
            free[0].Destroy();
            free.RemoveAt(0);
        }
    }

    /// <summary>Reads the picture back from the GPU, which takes a while. Without a GPU, all pixels are transparent.</summary>
    public override Color32[] GetPixels()
    {
        var pixels = new Color32[Width * Height];
        if (Painter.Current.Gpu is not { } gpu || Handle == 0)
            return pixels;
        gpu.Read(Handle, new(0, 0, Width, Height), MemoryMarshal.AsBytes(pixels.AsSpan()));
        ToStraight(pixels);
        return pixels;
    }

    private protected override void Upload(IGpu gpu, bool whole) { }
}
