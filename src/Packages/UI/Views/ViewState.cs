namespace Velmoran.UI;

/// <summary>
/// Pages know Open and Close. Popups and message boxes begin with Close and then go through the other four; one that
/// has closed is Closed.
/// </summary>
public enum ViewState { Close = 0, Closed = 1, Closing = 2, Stack = 3, Open = 4, Opened = 5, Opening = 6 }

/// <summary>When a view's object is active: always, from loading to its first close, or only while it is on screen.</summary>
public enum ActiveBehaviour { AlwaysActive = 0, ActiveOnLoad = 1, ActiveOnShow = 2 }
