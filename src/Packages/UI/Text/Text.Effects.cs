using System.Buffers;
using System.Numerics;
using Engine;

namespace Velmoran.UI;

// Draws shadow and outline as copies of the letters behind the text. The eight copies of the outline share one mesh.
partial class Text
{
    private const float ShadowDepth = 0.01f;
    /// <summary>
    /// How many copies of the outline lie over each other around a letter. Only together may they be as dense as the text, or the text would turn dark
    /// while it fades.
    /// </summary>
    private const int Overlap = 4;

    /// <summary>The directions of the outline's copies: left, then clockwise. The slanting ones are shorter, so that corners stay round.</summary>
    private static readonly Vector2[] Directions =
    [
        new(-1, 0), new(-1 / 1.5f, 1 / 1.5f), new(0, 1), new(1 / 1.5f, 1 / 1.5f), new(1, 0), new(1 / 1.5f, -1 / 1.5f), new(0, -1), new(-1 / 1.5f, -1 / 1.5f),
    ];

    private Mesh? _shadowMesh, _outlineMesh;
    private Color32[] _shadowColors = [], _outlineColors = [];
    private (int Shape, bool Outline, bool Shadow, Vector2 Offset, bool IsWide) _drawnEffects;

    /// <summary>
    /// Whether the outline is so wide that its eight copies would show as steps around a letter. The copies are then made of rounder, swollen
    /// letters.
    /// </summary>
    private bool IsOutlineWide => _outlineData?.Offset > Font.Swelling * _scale;

    /// <summary>Brings shadow and outline in line with the text and with their settings.</summary>
    public void RebuildEffects()
    {
        if (_textMesh == null)
            return;

        bool hasShadow = Shadow, hasOutline = Outline;
        for (var i = 0; i < _shown.Count; i++)
        {
            var record = _shown[i];
            hasShadow |= record.ShadowData is not null;
            if (record.OutlineData is not { } own)
                continue;
            hasOutline = true;
            // All copies stand at the same distance: the last character with an outline of its own decides.
            if (!Outline)
                (OutlineData.Position, OutlineData.Offset) = (own.Position, own.Offset);
        }

        // Fading a text changes its colours many times, but never its shape.
        var effects = (_shape, Outline, Shadow, _shadowData?.Offset ?? default, IsOutlineWide);
        var isNew = effects != _drawnEffects;
        _drawnEffects = effects;
        if (hasShadow)
            DrawShadowMesh(isNew);
        else
            RemoveShadow();
        if (hasOutline)
            DrawOutlineMesh(isNew);
        else
            RemoveOutline();
    }

    private void DrawShadowMesh(bool isNew)
    {
        Reserve(ref _shadowColors, _vertexCount);
        var mesh = _shadowMesh ??= new() { Name = "Shadow" };
        if (isNew || mesh.VertexCount != _vertexCount)
        {
            var moved = ArrayPool<Vector3>.Shared.Rent(_vertexCount);
            for (var i = 0; i < _vertexCount; i++)
                moved[i] = _vertices[i] + new Vector3((_shown[i / 4].ShadowData ?? ShadowData).Offset * FactorSize, 0);
            FillEffect(mesh, moved, _uvs, static (text, record) => text.Shadow || record.ShadowData is not null);
            ArrayPool<Vector3>.Shared.Return(moved);
        }

        for (var i = 0; i < _shown.Count; i++)
        {
            var record = _shown[i];
            var color = (record.ShadowData ?? ShadowData).Color;
            _shadowColors.AsSpan(i * 4, 4).Fill(color with { A = color.A * _color.A / 255 * (record.ColorData?.Color.A ?? 1) });
        }
        mesh.SetColors(_shadowColors.AsSpan(0, _vertexCount));

        if (_shadowObject is null || _shadowObject.SceneObject == null)
            _shadowObject = NewEffect("Shadow", copies: 1);
        _shadowObject.Show(mesh, _material, new(0, 0, ShadowDepth * FactorSize));
    }

    private void DrawOutlineMesh(bool isNew)
    {
        Reserve(ref _outlineColors, _vertexCount);
        var mesh = _outlineMesh ??= new() { Name = "Outline" };
        if (isNew || mesh.VertexCount != _vertexCount)
        {
            var (vertices, uvs) = (ArrayPool<Vector3>.Shared.Rent(_vertexCount), ArrayPool<Vector2>.Shared.Rent(_vertexCount));
            _vertices.AsSpan(0, _vertexCount).CopyTo(vertices);
            _uvs.AsSpan(0, _vertexCount).CopyTo(uvs);
            if (IsOutlineWide)
                SwellLetters(vertices, uvs);
            FillEffect(mesh, vertices, uvs, static (text, record) => text.Outline || record.OutlineData is not null);
            ArrayPool<Vector3>.Shared.Return(vertices);
            ArrayPool<Vector2>.Shared.Return(uvs);
        }

        for (var i = 0; i < _shown.Count; i++)
        {
            var color = (Outline ? OutlineData : _shown[i].OutlineData ?? OutlineData).Color;
            _outlineColors.AsSpan(i * 4, 4).Fill(color with { A = MeshRenderer.ShareOf(color.A * _color.A / 255, Overlap) });
        }
        mesh.SetColors(_outlineColors.AsSpan(0, _vertexCount));

        _outlineObjects.RemoveAll(static o => o.SceneObject == null);
        var distance = OutlineData.Offset - (IsOutlineWide ? Font.Swelling * _scale : 0);
        for (var i = 0; i < Directions.Length; i++)
        {
            if (i == _outlineObjects.Count)
                _outlineObjects.Add(NewEffect("Outline", Overlap));
            _outlineObjects[i].Show(mesh, _material, FactorSize * (new Vector3(Directions[i] * distance, 0) + OutlineData.Position));
        }
    }

    /// <summary>Sets the alpha of an effect until the next <see cref="RebuildEffects"/>, which goes by the effect's own colours again.</summary>
    private static void UpdateAlphaMesh(Mesh? mesh, Color32[] colors, byte alpha)
    {
        if (mesh == null)
            return;
        var shown = colors.AsSpan(0, mesh.VertexCount);
        foreach (ref var color in shown)
            color = color with { A = alpha };
        mesh.SetColors(shown);
    }

    private void SwellLetters(Span<Vector3> vertices, Span<Vector2> uvs)
    {
        for (var i = 0; i < _indexCount; i += 6)
        {
            var first = _triangles[i];
            var record = _shown[first / 4];
            var text = _shown.Characters[(first / 4)..];
            if (_font!.TryGetSwollenGlyph(text[..Font.ClusterLength(text)], record.CharacterInfo.Size, record.CharacterInfo.Style, out var glyph))
                SetLetter(record, glyph, vertices[first..], uvs[first..]);
        }
    }

    private void FillEffect(Mesh mesh, Vector3[] vertices, Vector2[] uvs, Func<Text, TextInfo, bool> has)
    {
        var triangles = ArrayPool<int>.Shared.Rent(_indexCount);
        var count = 0;
        for (var i = 0; i < _indexCount; i += 6)
            if (has(this, _shown[_triangles[i] / 4]))
                AddTriangles(triangles, ref count, _triangles[i]);
        mesh.SetVertices(vertices.AsSpan(0, _vertexCount));
        mesh.SetUvs(uvs.AsSpan(0, _vertexCount));
        mesh.SetTriangles(triangles.AsSpan(0, count));
        ArrayPool<int>.Shared.Return(triangles);
    }

    private MeshObject NewEffect(string name, int copies)
    {
        var effect = new MeshObject(Object, name);
        effect.MeshRenderer.Enabled = _isVisible;
        effect.MeshRenderer.Copies = copies;
        ApplySorting(effect.MeshRenderer);
        return effect;
    }

    private void RemoveShadow()
    {
        _shadowObject?.Destroy();
        _shadowObject = null;
    }

    private void RemoveOutline()
    {
        foreach (var outline in _outlineObjects)
            outline.Destroy();
        _outlineObjects.Clear();
    }
}
