namespace Lumora;

/// <summary>A message box that is opened with parameters of its own type.</summary>
public abstract class MessageBox<T> : MessageBox where T : ViewParam, new()
{
    /// <summary>The parameters of the present opening, set before the box prepares for it. They are default ones if the caller gave none of this
    /// type.</summary>
    public T ViewParam { get; private set; } = null!;

    protected override Task OnBeforeOpenStartAsync(ViewParam? viewParam)
    {
        ViewParam = viewParam as T ?? new();
        return Task.CompletedTask;
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        ViewParam = viewParam.For<T>(this);
        base.OnOpenStart(viewParam);
    }
}
