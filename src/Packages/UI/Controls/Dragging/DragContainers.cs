namespace Velmoran.UI;

/// <summary>A component beside a collider that is told what is dragged across it.</summary>
public interface IDragItemHoverable
{
    void OnHoverEnter();
    /// <summary>Called in every frame that the dragged element is above, the first one included.</summary>
    void OnHoverOver();
    void OnHoverExit();
}

/// <summary>Accepts or refuses an element that is dropped on it.</summary>
public interface IDropContainer<in T>
{
    bool Adopt(T dragElement);
}

/// <summary>Accepts or refuses the record of an element that is dropped on it.</summary>
public interface IDataDropContainer<in T>
{
    bool Adopt(T data);
}
