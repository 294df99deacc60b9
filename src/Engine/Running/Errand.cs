namespace Engine;

/// <summary>Work for another thread that can be started again and again. Unlike a task it makes no garbage.</summary>
internal sealed class Errand(Action work) : IThreadPoolWorkItem
{
    private volatile bool _isUnderWay;

    public bool IsUnderWay => _isUnderWay;

    public void Run()
    {
        _isUnderWay = true;
        ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
    }

    void IThreadPoolWorkItem.Execute()
    {
        try
        {
            work();
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
        finally
        {
            _isUnderWay = false;
        }
    }
}
