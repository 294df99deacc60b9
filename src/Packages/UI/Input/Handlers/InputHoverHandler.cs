using System.Numerics;

namespace Velmoran.UI;

/// <summary>Tells controls that the mouse comes, rests and leaves, and turns its wheel over them.</summary>
public sealed class InputHoverHandler
{
    private readonly List<IHoverable> _hoverableHandlers = [];
    private readonly List<IHoverable> _seen = [];

    public void Process(RawHoverInputData raw)
    {
        _seen.Clear();
        var place = raw.InputHover.InputPoint.WorldPosition;
        foreach (var control in raw.Controls)
            Process(control, new(place.X, place.Y), raw.InputHover.ScrollDelta);

        for (var i = _hoverableHandlers.Count - 1; i >= 0 && i < _hoverableHandlers.Count; i--)
        {
            var hoverable = _hoverableHandlers[i];
            if (_seen.Contains(hoverable))
                continue;
            _hoverableHandlers.RemoveAt(i);
            if (!InputPointHandler.IsControlDestroyed(hoverable))
                hoverable.OnHoverExit();
        }
    }

    /// <summary>Forgets what is hovered without a word to the controls.</summary>
    public void Clear() => _hoverableHandlers.Clear();

    private void Process(IControl control, Vector2 place, Vector2 scrollDelta)
    {
        if (control is IScrollable scrollable && !InputPointHandler.IsControlDestroyed(control))
            scrollable.OnScroll(scrollDelta);
        if (control is not IHoverable hoverable || InputPointHandler.IsControlDestroyed(control))
            return;
        _seen.Add(hoverable);
        if (!_hoverableHandlers.Contains(hoverable))
        {
            _hoverableHandlers.Add(hoverable);
            hoverable.OnHoverEnter(place);
        }
        hoverable.OnHoverOver(place);
    }
}
