using Lumora.Events;

namespace Lumora.Merge;

/// <summary>
/// The base of the order strip's entries for events whose look is downloaded with the event. The look is released when the entry is no longer used.
/// </summary>
public abstract class EventTaskElement : ListElement, Velmoran.ObjectPool.IReleasable
{
    /// <summary>The look of the entry. Null until <see cref="Init"/> has finished.</summary>
    protected SceneObject? Content { get; private set; }
    protected abstract EventContent? Source { get; }

    /// <summary>Loads the look of the entry. The task is cancelled if the entry returns to its pool before that.</summary>
    public virtual async Task Init()
    {
        var inUse = Alive;
        var content = await (Source ?? throw new InvalidOperationException("The event has no content")).GetTaskElementContent(Transform);
        if (inUse.IsCancellationRequested)
            content.Destroy();
        inUse.ThrowIfCancellationRequested();
        (Content = content).SetLayer(Object.Layer, withChildren: true);
    }

    public virtual void OnReleased()
    {
        if (Content != null)
            Content.Destroy();
        Content = null;
    }

    protected Tween PopOut()
    {
        Content!.Transform.KillTweens();
        return Content.Transform.DOScaleXY(0, 0.25f).With(Eases.InBack);
    }
}
