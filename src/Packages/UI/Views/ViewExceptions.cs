namespace Velmoran.UI;

public sealed class ViewConfigMissingException(Type view) : Exception($"There are no settings for {view.Name}");

/// <summary>What was loaded for a class is a view of another one.</summary>
public sealed class ViewMissingException(Type view) : Exception($"What was loaded for {view.Name} is another view");
