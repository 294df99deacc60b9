namespace Engine;

public static class OtherThread
{
    /// <summary>
    /// Work that must not hold up the frame. Without a screen the frames are as fast as the machine allows; there
    /// they wait for the work, or what a test sees would depend on luck.
    /// </summary>
    public static Task<T> Run<T>(Func<Task<T>> work)
    {
        var task = Task.Run(work);
        if (Game.Current.Options.Gpu is null)
            ((IAsyncResult)task).AsyncWaitHandle.WaitOne();
        return task;
    }
}
