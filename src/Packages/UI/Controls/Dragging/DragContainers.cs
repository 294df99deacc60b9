namespace Velmoran.UI;

/// <summary>Hears of what is dragged across it. A component beside a collider.</summary>
public interface IDragItemHoverable
{
    void OnHoverEnter();
    /// <summary>With every frame, the first one too.</summary>
    void OnHoverOver();
    void OnHoverExit();
}

/// <summary>Takes what is dropped on it, or says no.</summary>
public interface IDropContainer<in T>
{
    bool Adopt(T dragElement);
}

/// <summary>Takes only the record of what is dropped on it.</summary>
public interface IDataDropContainer<in T>
{
    bool Adopt(T data);
}
