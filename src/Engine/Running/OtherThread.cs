namespace Engine;

public static class OtherThread
{
    /// <summary>
    /// Runs work on another thread that must not hold up the frame. Without a screen, frames are as fast as the machine allows and wait for the work,
    /// because the result of a test would otherwise depend on luck.
    /// </summary>
    public static Task<T> Run<T>(Func<Task<T>> work)
    {
        var task = Task.Run(work);
        if (Game.Current.Options.Gpu is null)
            ((IAsyncResult)task).AsyncWaitHandle.WaitOne();
        return task;
    }
}
