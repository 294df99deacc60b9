namespace Lumora.Online;

// Reports which view is on screen. If a view has a report of its own, that one follows.
public static partial class Analytics
{
    /// <summary>The actions that run when a page has opened, by the name of the page's class.</summary>
    public static readonly Dictionary<string, Action<BasePage>> BasePageOpenCompleteActions = [];
    /// <summary>The actions that run when a popup has opened, by the name of the popup's class.</summary>
    public static readonly Dictionary<string, Action<BasePopup>> BasePopupOpenCompleteActions = [];

    /// <summary>Sets the action that runs each time a page of exactly this class has opened. A class can have one action.</summary>
    public static void RegisterPageOpenCompleteAction<T>(Action<T> action) where T : BasePage =>
        Register(BasePageOpenCompleteActions, typeof(T).Name, page => action((T)page));

    /// <summary>Sets the action that runs each time a popup of exactly this class has opened. A class can have one action.</summary>
    public static void RegisterPopupOpenCompleteAction<T>(Action<T> action) where T : BasePopup =>
        Register(BasePopupOpenCompleteActions, typeof(T).Name, popup => action((T)popup));

    public static void UnregisterPageOpenCompleteAction<T>() where T : BasePage
    {
        if (!BasePageOpenCompleteActions.Remove(typeof(T).Name))
            Engine.Log.Error($"Action for key [{typeof(T).Name}] doesn't exists!");
    }

    public static bool IsPageOpenCompleteActionRegistered<T>() where T : BasePage => BasePageOpenCompleteActions.ContainsKey(typeof(T).Name);

    private static void Register<T>(Dictionary<string, Action<T>> actions, string name, Action<T> action)
    {
        if (!actions.TryAdd(name, action))
            Engine.Log.Error($"Action for key [{name}] exists!");
    }

    private static void BasePageOnOpenComplete(BasePage page)
    {
        TrackScreen(page);
        BasePageOpenCompleteActions.GetValueOrDefault(page.Type.Name)?.Invoke(page);
    }

    private static void BasePopupOnOpenComplete(BasePopup popup)
    {
        TrackScreen(popup);
        BasePopupOpenCompleteActions.GetValueOrDefault(popup.Type.Name)?.Invoke(popup);
    }

    private static void BaseMessageBoxOnOpenComplete(BaseMessageBox messageBox) => TrackScreen(messageBox);

    private static void TrackScreen(View view)
    {
        Pellkit.trackScreen(view.Type.Name, 0, null);
        Log("trackScreen", ("screen", view.Type.Name));
    }
}
