/*
 * Turns the placed characters in _shown into one mesh, while pictures among them get Quad objects
 * of their own. SetMesh is the way in: it rebuilds the shapes first and colours them afterwards,
 * because horizontal gradients read the finished vertices. Character i owns vertices i * 4 to i *
 * 4 + 3, a rule by which the effects find the character behind a vertex. The arrays are reused and
 * may be longer than the text, so only _vertexCount and _indexCount tell how much of them is
 * valid.
 */
using System.Numerics;
using Engine;

namespace Velmoran.UI;

// Builds the mesh, with four vertices for each character, whether it draws something or not.
partial class Text
{
    private Mesh? _textMesh;
    private Vector3[] _vertices = [];
    private Vector2[] _uvs = [];
    private Color32[] _colors = [];
    private int[] _triangles = [];
    /// <summary>
    /// _shape goes up with each rebuild, by which RebuildEffects tells new letters from a mere
    /// change of colour.
    /// </summary>
    private int _vertexCount, _indexCount, _shape;
    private Vector3 _origin;

    /// <summary>Updates what is drawn: the shapes of the text, its colours, or both.</summary>
    public void SetMesh(bool regenerateMesh, bool updateColors)
    {
        if (_font == null || Object.IsTemplate)
            return;
        if (_textMesh == null)
        {
            _textMesh = new() { Name = "Text" };
            MeshFilter.Mesh = _textMesh;
            regenerateMesh = updateColors = true;
        }
        if (regenerateMesh || _vertexCount != _shown.Count * 4)
            updateColors |= RegenerateMesh(_textMesh);
        if (updateColors)
        {
            // After a requested rebuild the pictures already have the colour, since Quad.Rebuild
            // takes it.
            UpdateColors(!regenerateMesh);
            _textMesh.SetColors(_colors.AsSpan(0, _vertexCount));
        }
    }

    /// <summary>Builds the vertices anew. Returns true when the number of characters has changed, so that the colours no longer fit.</summary>
    private bool RegenerateMesh(Mesh mesh)
    {
        var text = _shown.Characters;
        var before = _vertexCount;
        _vertexCount = text.Length * 4;
        Reserve(ref _vertices, _vertexCount);
        Reserve(ref _uvs, _vertexCount);
        Reserve(ref _colors, _vertexCount);
        Reserve(ref _triangles, text.Length * 6);
        _indexCount = 0;
        _shape++;

        // Reading TextSize also sets _maxTopPoint, so it has to come before the origin is worked
        // out.
        var size = TextSize;
        // Layout ends the widest line at x = 0 and puts the first baseline at y = 0; this centres
        // the block. With a height of 10 and a top at 8 the baseline moves to 5 - 8 = -3, and the
        // top to 5.
        _origin = OffsetOf(size) + new Vector3(size.X / 2, size.Y / 2 - _maxTopPoint, 0);
        var quads = 0;
        for (var i = 0; i < text.Length; i++)
        {
            var record = _shown[i];
            // A character that draws nothing stands on its place all the same, or the bounds would reach for the origin.
            _vertices.AsSpan(i * 4, 4).Fill(_origin + record.Position);
            if (record.QuadData is not null)
            {
                // Pictures are reused in the order in which they occur, and those left over are
                // destroyed below.
                if (quads == _quads.Count)
                    _quads.Add(NewQuad());
                _quads[quads++].Rebuild(record, _color, _origin);
            }
            else if (!record.IsJoined && record.CharacterInfo is { Width: > 0 })
            {
                SetLetter(record, record.CharacterInfo, _vertices.AsSpan(i * 4), _uvs.AsSpan(i * 4));
                AddTriangles(_triangles, ref _indexCount, i * 4);
            }
        }

        for (var i = quads; i < _quads.Count; i++)
            _quads[i].Destroy();
        _quads.RemoveRange(quads, _quads.Count - quads);

        mesh.SetVertices(_vertices.AsSpan(0, _vertexCount));
        mesh.SetUvs(_uvs.AsSpan(0, _vertexCount));
        mesh.SetTriangles(_triangles.AsSpan(0, _indexCount));
        Renderer.Enabled = _isVisible && text.Length > 0;
        return _vertexCount != before;
    }

    /// <summary>
    /// Writes the corners clockwise from the top left. The outline calls it too, with swollen
    /// glyphs and its own arrays.
    /// </summary>
    private void SetLetter(TextInfo record, Glyph glyph, Span<Vector3> vertices, Span<Vector2> uvs)
    {
        glyph = glyph.WithRim();
        vertices[0] = _origin + record.RelativePosition(glyph.MinX, glyph.MaxY);
        vertices[1] = _origin + record.RelativePosition(glyph.MaxX, glyph.MaxY);
        vertices[2] = _origin + record.RelativePosition(glyph.MaxX, glyph.MinY);
        vertices[3] = _origin + record.RelativePosition(glyph.MinX, glyph.MinY);
        uvs[0] = new(glyph.Uv.X, glyph.Uv.MaxY);
        uvs[1] = new(glyph.Uv.MaxX, glyph.Uv.MaxY);
        uvs[2] = new(glyph.Uv.MaxX, glyph.Uv.Y);
        uvs[3] = new(glyph.Uv.X, glyph.Uv.Y);
    }

    private Quad NewQuad()
    {
        var quad = new Quad(Object);
        quad.MeshRenderer.Enabled = _isVisible;
        ApplySorting(quad.MeshRenderer);
        return quad;
    }

    /// <summary>
    /// A character's own gradient wins over its own colour, then come the text's gradient and the
    /// text's colour. Own colours are multiplied by the text's alpha, so that they fade with it.
    /// </summary>
    private void UpdateColors(bool updateQuads)
    {
        for (var i = 0; i < _shown.Count; i++)
        {
            var record = _shown[i];
            if (record.GradientData is { } gradient)
                SetGradient(gradient, i);
            else if (record.ColorData is { Color: var color })
                SetColor(i * 4, color with { A = color.A * _color.A / 255 });
            else if (_isGradientColor)
                SetGradient(_gradientData, i);
            else
                SetColor(i * 4, _color);
        }
        UpdateAlphaMesh(_shadowMesh, _shadowColors, _color.A);
        UpdateAlphaMesh(_outlineMesh, _outlineColors, _color.A);
        for (var i = 0; updateQuads && i < _quads.Count; i++)
            _quads[i].Color = _color;
    }

    private void SetColor(int first, Color32 color) => _colors.AsSpan(first, 4).Fill(color);

    private void SetGradient(GradientData? gradient, int i)
    {
        gradient ??= new();
        var record = _shown[i];
        if (gradient.Direction == GradientDirection.Horizontal)
        {
            // The left edge alone decides, so a horizontal gradient gives each letter a single
            // colour.
            SetColor(i * 4, At(_vertices[i * 4].X));
            return;
        }
        var foot = At(record.Position.Y);
        SetColor(i * 4, foot);
        // Vertices 0 and 1 are the upper corners; the colours between them and the foot are
        // blended while drawing.
        if (gradient.SmoothGradient)
            _colors[i * 4] = _colors[i * 4 + 1] = At(record.Position.Y + record.Size);

        Color32 At(float place)
        {
            // Dividing by the letter size makes the pattern grow with the text: at a spread of 0.1
            // and a size of 20, a place of 100 lies 0.5 further on.
            var time = gradient.ScrollSpeed + (record.Size > 0 ? place * gradient.GradientSpread / record.Size : 0);
            if (gradient.Animated)
                time -= Clock.Time * gradient.AnimationSpeed;
            // Subtracting the floor wraps negative times as well: -0.25 becomes 0.75.
            var color = gradient.Gradient.Evaluate(time - MathF.Floor(time));
            return color with { A = color.A * _color.A / 255 };
        }
    }

    /// <summary>Returns the alpha keys of the text's own gradient.</summary>
    public IReadOnlyList<AlphaKey> GetGradientAlphaKeys() => _gradientData?.Gradient.AlphaKeys ?? [];

    /// <summary>
    /// Makes a gradient if there is none, but does not switch it on: _isGradientColor still decides
    /// whether it shows.
    /// </summary>
    public void SetGradientAlphaKeys(IReadOnlyList<AlphaKey> keys)
    {
        (_gradientData ??= new()).Gradient.AlphaKeys = keys;
        RebuildMesh();
    }

    /// <summary>
    /// Writes two triangles that share a diagonal. The effects read every sixth index as a letter's
    /// first vertex: 8 gives 8, 9, 10, 8, 10, 11, and 8 / 4 is character 2.
    /// </summary>
    private static void AddTriangles(int[] triangles, ref int count, int first)
    {
        triangles[count++] = first;
        triangles[count++] = first + 1;
        triangles[count++] = first + 2;
        triangles[count++] = first;
        triangles[count++] = first + 2;
        triangles[count++] = first + 3;
    }

    /// <summary>
    /// Grows to at least double and never shrinks, so that typing seldom allocates: 40 entries
    /// become 80 when 44 are needed.
    /// </summary>
    private static void Reserve<T>(ref T[] array, int count)
    {
        if (array.Length < count)
            Array.Resize(ref array, Math.Max(count, array.Length * 2));
    }
}
