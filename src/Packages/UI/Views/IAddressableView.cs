namespace Velmoran.UI;

/// <summary>Marks the views that the game derives its own from.</summary>
public interface IAddressableView;
