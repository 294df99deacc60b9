namespace Lumora.Online;

public static class PKUtils
{
    /// <summary>Writes an error of the publisher's SDK to the log and reports it.</summary>
    public static void HandleError(string message)
    {
        PellkitDebug.LogError(message);
        Pellkit.trackEvent("pk_vantor_exception", message);
    }

    /// <summary>Sets the depth of a camera that draws a screen of the publisher's SDK to the one that the game has configured.</summary>
    public static void SetupCanvas(Camera? camera)
    {
        if (camera != null)
            camera.Depth = Pellkit.config.canvasSortingOrder;
    }

    /// <summary>Finds a component on the root objects of the active scene. Their children are not searched.</summary>
    public static T? FindComponentOnRootObjects<T>() where T : Component =>
        Scene.Active.Roots.Select(static root => root.Get<T>()).FirstOrDefault(static found => found != null);
}
