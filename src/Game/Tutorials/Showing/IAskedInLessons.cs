namespace Lumora.Tutorials;

/// <summary>Marks what the game must ask at any moment: a lesson steps back until it has been answered.</summary>
public interface IAskedInLessons;
