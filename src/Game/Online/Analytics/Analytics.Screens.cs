namespace Lumora.Online;

// Which screen she looks at. A view's own report, if it has one, follows that of its screen.
public static partial class Analytics
{
    /// <summary>By the name of the view's class.</summary>
    public static readonly Dictionary<string, Action<BasePage>> BasePageOpenCompleteActions = [];
    /// <inheritdoc cref="BasePageOpenCompleteActions"/>
    public static readonly Dictionary<string, Action<BasePopup>> BasePopupOpenCompleteActions = [];

    /// <summary>Runs each time that a page of exactly this class has opened. A class has one action.</summary>
    public static void RegisterPageOpenCompleteAction<T>(Action<T> action) where T : BasePage =>
        Register(BasePageOpenCompleteActions, typeof(T).Name, page => action((T)page));

    /// <inheritdoc cref="RegisterPageOpenCompleteAction"/>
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
