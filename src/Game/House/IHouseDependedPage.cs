namespace Lumora.House;

/// <summary>A page that lies over the house. The house is loaded before it opens.</summary>
public interface IHouseDependedPage;
