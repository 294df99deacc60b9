namespace Engine;

/// <summary>What the engine asks of the machine that draws. The desktop has one, a headless run none.</summary>
public interface IGpu : IDisposable;

public static class Graphics
{
    /// <summary>Raised each frame before the first camera draws, also without a GPU.</summary>
    public static event Action BeforeRender { add => throw new NotImplementedException(); remove => throw new NotImplementedException(); }

    /// <summary>Draws one texture over the whole of another, or of the screen, through a pass of the material's shader.</summary>
    public static void Blit(Texture from, RenderTexture? to, Material? material = null, int pass = 0) => throw new NotImplementedException();

    internal static void RenderFrame() => GlyphAtlas.Current.Announce();
}

/// <summary>The area that shows the game, in pixels. Bars beside it in a very wide window do not belong to it.</summary>
public static class Screen
{
    public static int Width => throw new NotImplementedException();
    public static int Height => throw new NotImplementedException();
    /// <summary>What no notch or rounded corner covers, from the lower left.</summary>
    public static Rect SafeArea => throw new NotImplementedException();
    public static bool MaySleep { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
}

/// <summary>Plain labels above everything, for debugging. Draw them inside <see cref="Drawing"/>.</summary>
public static class Overlay
{
    public static event Action Drawing { add => throw new NotImplementedException(); remove => throw new NotImplementedException(); }

    /// <summary>The rectangle is in screen pixels from the upper left.</summary>
    public static void Label(Rect place, string text, int size, Color color) => throw new NotImplementedException();
}
