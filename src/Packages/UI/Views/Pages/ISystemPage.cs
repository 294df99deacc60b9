namespace Velmoran.UI;

/// <summary>A page that one cannot go back from. Opening it empties the stack.</summary>
public interface ISystemPage;

/// <summary>The page at the bottom of all navigation. It cannot be closed.</summary>
public interface IMainPage : ISystemPage;

/// <summary>The page that is shown while the game loads. One never goes back to it.</summary>
public interface ILoadingPage : ISystemPage;
