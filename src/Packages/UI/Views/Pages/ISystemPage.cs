namespace Velmoran.UI;

/// <summary>A page that nobody goes back from: opening it empties the stack.</summary>
public interface ISystemPage;

/// <summary>The bottom of all navigation. It cannot be closed.</summary>
public interface IMainPage : ISystemPage;

/// <summary>Shown while the game loads. It is never gone back to.</summary>
public interface ILoadingPage : ISystemPage;
