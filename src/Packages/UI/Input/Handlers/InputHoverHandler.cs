/*
 * Compares the controls under the mouse with those it was over before. Process runs for each
 * sample: it passes on the wheel and enters or follows what is under the mouse, noting it in
 * _seen, then drops each remembered control that was not seen. An empty set of controls, as when
 * the mouse is outside, therefore ends every hover.
 */
using System.Numerics;

namespace Velmoran.UI;

/// <summary>Tells controls when the mouse comes, rests and leaves, and when its wheel turns over them.</summary>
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
        // Over a button of a list, the wheel turns the list.
        if (raw.InputHover.ScrollDelta != default && !raw.Controls.Any(static c => c is IScrollable))
            raw.Controls.Select(FindScrollableAbove).FirstOrDefault(static s => s is not null)?.OnScroll(raw.InputHover.ScrollDelta);

        // Runs backwards, so that RemoveAt shifts only entries already visited. The upper bound is
        // checked too, because a control could call Clear from OnHoverExit and so shorten the
        // list.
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

    /// <summary>Forgets which controls the mouse is over, without telling them.</summary>
    public void Clear() => _hoverableHandlers.Clear();

    private static IScrollable? FindScrollableAbove(IControl control)
    {
        // A blocker ends the search before it is tested for scrolling, so one that scrolls is not
        // found here.
        for (var at = control; at is not (null or IParentControlDetectionBlocker) && !InputPointHandler.IsControlDestroyed(at); at = InputPointHandler.FindParentControl(at))
            if (at is IScrollable scrollable)
                return scrollable;
        return null;
    }

    private void Process(IControl control, Vector2 place, Vector2 scrollDelta)
    {
        // Called even when the wheel has not turned, with a delta of zero.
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
