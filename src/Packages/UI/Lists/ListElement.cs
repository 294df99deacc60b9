using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>A row or a card of a list.</summary>
public class ListElement : Element, IRecyclable
{
    [Stored] private Vector2 _size;
    /// <summary>Whether the element is as large as what it shows.</summary>
    [Stored] private bool _useAutoSize = true;

    /// <summary>The list that took the element last.</summary>
    public ListView? ListView { get; internal set; }

    /// <summary>The size in units. Once it was set, it stays, whatever the element shows.</summary>
    public override Vector2 Size
    {
        get => _useAutoSize ? base.Size : _size * new Vector2(Scale.X, Scale.Y);
        set => (_size, _useAutoSize) = (value, false);
    }
}
