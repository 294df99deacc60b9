namespace Lumora;

/// <summary>A page that is opened with parameters of its own type.</summary>
public abstract class Page<T> : Page where T : ViewParam, new()
{
    /// <summary>The parameters of the present opening. They are default ones if the caller gave none of this type.</summary>
    public T ViewParam { get; private set; } = null!;

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        ViewParam = viewParam.For<T>(this);
        base.OnOpenStart(viewParam);
    }

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        // The parameters can hold an episode's whole scene, and the page stays loaded.
        ViewParam = new();
    }
}
