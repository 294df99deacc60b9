namespace Lumora;

/// <summary>A page that is opened with settings of its own.</summary>
public abstract class Page<T> : Page where T : ViewParam, new()
{
    /// <summary>Those of the present opening, from its start on. Default ones when the opener gave none of this kind.</summary>
    public T ViewParam { get; private set; } = null!;

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        ViewParam = viewParam.For<T>(this);
        base.OnOpenStart(viewParam);
    }

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        // They can hold an episode's whole scene, and the page stays loaded.
        ViewParam = new();
    }
}
