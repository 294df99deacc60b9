namespace Engine;

/// <summary>Drawing that belongs to no camera.</summary>
public static class Graphics
{
    /// <summary>Raised each frame before the first camera draws, also without a GPU.</summary>
    public static event Action BeforeRender
    {
        add => Painter.Current.BeforeRender += value;
        remove => Painter.Current.BeforeRender -= value;
    }

    /// <summary>Draws one texture over the whole of another, or of the screen, through a pass of the material's shader.</summary>
    public static void Blit(Texture from, RenderTexture? to, Material? material = null, int pass = 0) => throw new NotImplementedException();

    internal static void RenderFrame() => Painter.Current.RenderFrame();
}

/// <summary>Plain labels above everything, for debugging. Draw them inside <see cref="Drawing"/>.</summary>
public static class Overlay
{
    public static event Action Drawing { add => throw new NotImplementedException(); remove => throw new NotImplementedException(); }

    /// <summary>The rectangle is in screen pixels from the upper left.</summary>
    public static void Label(Rect place, string text, int size, Color color) => throw new NotImplementedException();
}
