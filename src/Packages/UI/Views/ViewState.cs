namespace Velmoran.UI;

/// <summary>The state of a view. Pages know Open and Close. Others begin with Close and go through Opening, Opened, Closing and Closed.</summary>
public enum ViewState { Close = 0, Closed = 1, Closing = 2, Stack = 3, Open = 4, Opened = 5, Opening = 6 }

/// <summary>When the object of a view is active: always, from its loading to its first close, or only while it is on screen.</summary>
public enum ActiveBehaviour { AlwaysActive = 0, ActiveOnLoad = 1, ActiveOnShow = 2 }
