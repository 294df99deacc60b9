namespace Lumora.Online;

public static class PKUtils
{
    /// <summary>Writes the SDK's error line and sends its error event.</summary>
    public static void HandleError(string message)
    {
        PellkitDebug.LogError(message);
        Pellkit.trackEvent("pk_vantor_exception", message);
    }

    /// <summary>Puts the camera of an SDK's screen where the game wants it.</summary>
    public static void SetupCanvas(Camera? camera)
    {
        if (camera != null)
            camera.Depth = Pellkit.config.canvasSortingOrder;
    }

    /// <summary>The first on the objects that the active scene itself holds, not on what lies below them.</summary>
    public static T? FindComponentOnRootObjects<T>() where T : Component =>
        Scene.Active.Roots.Select(static root => root.Get<T>()).FirstOrDefault(static found => found != null);
}
