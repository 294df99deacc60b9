namespace Lumora.Tutorials;

/// <summary>Takes over each request for a page while a condition holds. Whoever adds the rule opens something else, and removes it.</summary>
public class BaseTutorialPageRule(Func<bool> isActive) : IBasePageOpenRule
{
    private readonly Func<bool> _isActive = isActive;

    public event Action? Started;

    public bool IsActive => _isActive();

    /// <summary>The parameters of the last request. Whoever opens a page for it passes their callbacks on.</summary>
    public ViewParam? Param { get; private set; }

    public void Init() { }

    public void Start(ViewParam? param)
    {
        Param = param;
        Started.Raise();
    }
}
