/*
 * Takes its look from the current event's content and hands each click on to subscribers of
 * Clicked.
 */
using Lumora.Merge;

namespace Lumora.Events;

/// <summary>The butterfly event's entry on the order strip.</summary>
public sealed class MergeCatchEventTaskSlot : EventTaskElement, IClickable
{
    public const string PoolKey = "MergeCatchEventTaskSlot";

    public event Action? Clicked;

    protected override EventContent? Source => MergeCatchEventManager.CurrentContent;

    /// <summary>
    /// Content must be set by now; if it holds no look of this type, PopOut supplies the tween
    /// instead.
    /// </summary>
    public Tween Hide() => Content!.Get<MergeCatchEventTaskSlotContent>() is { } look ? look.Hide() : PopOut();
    public void OnClick() => Clicked.Raise();
}
