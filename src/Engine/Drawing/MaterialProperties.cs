using System.Numerics;

namespace Engine;

/// <summary>The numbers, colours and textures that are set for a shader by name.</summary>
public class MaterialProperties
{
    private readonly record struct Entry(int Id, Vector4 Value, Texture? Texture, bool IsTexture);

    private Entry[] _entries = [];
    private int _count;
    private Texture? _picture;
    private bool _hasPicture;

    /// <summary>The layers that have drawn the material which owns these properties, so that a change is seen.</summary>
    internal LayerMarks Marks;

    /// <summary>The main texture. It is kept apart from the rest, because surfaces with different pictures can be drawn in one call.</summary>
    internal Texture? Picture => _picture;

    /// <summary>Whether nothing but a picture is set. All renderers of which this is true can be drawn in one call.</summary>
    internal bool IsPlain => _count == 0;

    public void SetFloat(int id, float value) => Set(new(id, new(value, 0, 0, 0), null, false));
    public void SetInt(int id, int value) => Set(new(id, new(value, 0, 0, 0), null, false));
    public void SetVector(int id, Vector4 value) => Set(new(id, value, null, false));
    public void SetColor(int id, Color value) => Set(new(id, value, null, false));

    public void SetTexture(int id, Texture? value)
    {
        if (id != Shader.MainTexture)
        {
            Set(new(id, default, value, true));
            return;
        }
        if (_hasPicture && ReferenceEquals(_picture, value))
            return;
        (_picture, _hasPicture) = (value, true);
        Marks.RaiseChange();
    }

    public float GetFloat(int id) => Find(id).X;
    public Color GetColor(int id) => Find(id);
    public Texture? GetTexture(int id) => id == Shader.MainTexture ? _picture : IndexOf(id) is >= 0 and var i ? _entries[i].Texture : null;
    public bool Has(int id) => id == Shader.MainTexture ? _hasPicture : IndexOf(id) >= 0;

    internal void CopyFrom(MaterialProperties other)
    {
        if (_entries.Length < other._count)
            _entries = new Entry[other._count];
        other._entries.AsSpan(0, other._count).CopyTo(_entries);
        _entries.AsSpan(other._count).Clear();
        (_count, _picture, _hasPicture) = (other._count, other._picture, other._hasPicture);
        Marks.RaiseChange();
    }

    /// <summary>Replaces values of the material with those that one renderer sets for itself, and adds the ones that the material lacks.</summary>
    internal void Overlay(MaterialProperties overrides)
    {
        foreach (var entry in overrides._entries.AsSpan(0, overrides._count))
            Set(entry);
        if (overrides._hasPicture)
            (_picture, _hasPicture) = (overrides._picture, true);
    }

    /// <summary>Whether two surfaces with these properties can be drawn together. Their pictures may differ.</summary>
    internal bool Joins(MaterialProperties other)
    {
        if (_count != other._count)
            return false;
        for (var i = 0; i < _count; i++)
            if (_entries[i] != other._entries[i])
                return false;
        return true;
    }

    internal bool TryGet(int id, out Vector4 value, out Texture? texture)
    {
        var i = IndexOf(id);
        (value, texture) = i < 0 ? default : (_entries[i].Value, _entries[i].Texture);
        return i >= 0;
    }

    /// <summary>Brings all textures except the main one to the GPU.</summary>
    internal void UseTextures(Painter painter, IGpu gpu)
    {
        for (var i = 0; i < _count; i++)
            _entries[i].Texture?.Use(painter, gpu);
    }

    private Vector4 Find(int id) => IndexOf(id) is >= 0 and var i ? _entries[i].Value : default;

    // The entries are sorted by id, so that equal sets are equal entry by entry. There are never more than a few.
    private int IndexOf(int id)
    {
        for (var i = 0; i < _count; i++)
            if (_entries[i].Id == id)
                return i;
        return -1;
    }

    private void Set(Entry entry)
    {
        var at = IndexOf(entry.Id);
        if (at >= 0 && _entries[at] == entry)
            return;
        if (at < 0)
        {
            if (_count == _entries.Length)
                Array.Resize(ref _entries, Math.Max(4, _count * 2));
            for (at = _count++; at > 0 && _entries[at - 1].Id > entry.Id; at--)
                _entries[at] = _entries[at - 1];
        }
        _entries[at] = entry;
        Marks.RaiseChange();
    }
}
