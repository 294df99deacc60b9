using System.Numerics;

namespace Engine;

/// <summary>Draws plain labels and areas above everything, for debugging. Call it in handlers of <see cref="Drawing"/>.</summary>
public static class Overlay
{
    internal sealed class State
    {
        public readonly DrawList List = new();
        public readonly Mesh Mesh = new();
        public Font? Font;
        public Action? Drawing;
    }

    private static State Current => Game.Current.Part<State>();

    /// <summary>Raised in each frame after the cameras have drawn, also without a GPU.</summary>
    public static event Action Drawing
    {
        add => Current.Drawing += value;
        remove => Current.Drawing -= value;
    }

    /// <summary>
    /// Draws a text from the upper left corner of the rectangle, which is in screen pixels from the upper left. A line break begins a new line below.
    /// </summary>
    public static void Label(Rect place, string text, int size, Color color)
    {
        var state = Current;
        if (Painter.Current.Gpu is null || (state.Font ??= Font.Open("OpenSans-Bold")) is not { } font)
            return;

        // A dark rim keeps the text readable on any picture, even on light paper.
        var (top, rim, shadow) = (Screen.Height - place.Y - font.Ascent(size), Math.Max(1, size / 14f), new Color(0, 0, 0, color.A * 0.6f));
        var line = 0;
        foreach (var range in text.AsSpan().Split('\n'))
        {
            Vector2 start = new(place.X, top - line++ * font.LineHeight(size));
            foreach (var side in (ReadOnlySpan<Vector2>)[new(1, 1), new(1, -1), new(-1, -1), new(-1, 1)])
                Write(state, font, text.AsSpan(range), start + side * rim, size, shadow);
            Write(state, font, text.AsSpan(range), start, size, color);
        }
    }

    /// <summary>Fills a rectangle, in screen pixels from the upper left, on which labels can be read.</summary>
    public static void Area(Rect place, Color color)
    {
        if (Painter.Current.Gpu is null)
            return;
        var (state, top) = (Current, Screen.Height - place.Y);
        state.Mesh.Refill(4, 6).SetQuad(0, new(place.X, top - place.Height), new(place.X + place.Width, top), default, color);
        state.List.Add(state.Mesh, Painter.Current.Identity, DrawStep.Content, Material.Default, null, null, SpriteMasking.None);
    }

    internal static void Draw(Painter painter)
    {
        var state = Current;
        state.Drawing.Raise();
        if (painter.Gpu is null || state.List.Batches.IsEmpty)
            return;
        painter.Draw(state.List, Graphics.PixelView(Screen.Width, Screen.Height), null, new(0, 0, Screen.Width, Screen.Height), null);
        state.List.Clear();
    }

    private static void Write(State state, Font font, ReadOnlySpan<char> text, Vector2 at, int size, Color32 color)
    {
        var fill = state.Mesh.Refill(text.Length * 4, text.Length * 6);
        var quad = 0;
        foreach (var character in text)
        {
            if (!font.TryGetGlyph([character], size, FontStyle.Normal, out var glyph))
                continue;
            var drawn = glyph.WithRim();
            var uv = drawn.Uv;
            fill.SetQuad(quad++, at + new Vector2(drawn.MinX, drawn.MinY), at + new Vector2(drawn.MaxX, drawn.MaxY), new(uv.X, uv.Y, uv.MaxX, uv.MaxY), color);
            at.X += glyph.Advance;
        }
        fill.Triangles[(quad * 6)..].Clear();
        state.List.Add(state.Mesh, Painter.Current.Identity, DrawStep.Content, Material.Default, null, Font.Atlas, SpriteMasking.None);
    }
}
