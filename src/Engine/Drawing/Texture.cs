namespace Engine;

public enum TextureWrap { Clamp, Repeat }

/// <summary>A picture on the GPU, or what stands for it where there is none. Premultiplied.</summary>
public class Texture : EngineObject
{
    public Texture(int width, int height) => (Width, Height) = (width, height);

    public int Width { get; private protected set; }
    public int Height { get; private protected set; }
    public TextureWrap Wrap { get; set; }

    /// <summary>One white pixel, stretched: a plain rectangle in the colour of its vertices.</summary>
    public static Texture White => throw new NotImplementedException();

    /// <summary>Rows from the bottom up, four bytes a pixel, straight alpha.</summary>
    public void SetPixels(ReadOnlySpan<Color32> pixels) => throw new NotImplementedException();
    public Color32[] GetPixels() => throw new NotImplementedException();

    /// <summary>Reads an encoded picture (PNG, JPEG). Null when it is none.</summary>
    public static Texture? FromImage(ReadOnlySpan<byte> encoded) => throw new NotImplementedException();
}

/// <summary>A picture that cameras and full-screen passes draw into.</summary>
public sealed class RenderTexture : Texture
{
    public RenderTexture(int width, int height) : base(width, height) { }

    /// <summary>From a store by size; give it back with <see cref="ReleaseTemporary"/>.</summary>
    public static RenderTexture GetTemporary(int width, int height) => throw new NotImplementedException();
    public static void ReleaseTemporary(RenderTexture? texture) => throw new NotImplementedException();
}
