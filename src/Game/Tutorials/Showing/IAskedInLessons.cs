namespace Lumora.Tutorials;

/// <summary>Marks views with questions that the game must be able to ask at any moment. A running lesson waits for the answer.</summary>
public interface IAskedInLessons;
