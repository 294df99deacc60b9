using Lumora.Merge;

namespace Lumora.Events;

/// <summary>The butterfly count in the order strip's column.</summary>
public sealed class MergeCatchEventTaskSlot : EventTaskElement, IClickable
{
    public const string PoolKey = "MergeCatchEventTaskSlot";

    public event Action? Clicked;

    protected override EventContent? Source => MergeCatchEventManager.CurrentContent;

    public Tween Hide() => Content!.Get<MergeCatchEventTaskSlotContent>() is { } look ? look.Hide() : PopOut();
    public void OnClick() => Clicked.Raise();
}
