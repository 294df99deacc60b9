namespace Velmoran.UI;

/// <summary>Marks the base classes from which the game derives its own views.</summary>
public interface IAddressableView;
