namespace Lumora.Tutorials;

/// <summary>Takes over each request for a page while a condition holds. Whoever adds it opens something in its place, and takes it away.</summary>
public class BaseTutorialPageRule(Func<bool> isActive) : IBasePageOpenRule
{
    private readonly Func<bool> _isActive = isActive;

    public event Action? Started;

    public bool IsActive => _isActive();

    /// <summary>What the last request would have opened the page with. Who opens it after all passes the callbacks on.</summary>
    public ViewParam? Param { get; private set; }

    public void Init() { }

    public void Start(ViewParam? param)
    {
        Param = param;
        Started.Raise();
    }
}
