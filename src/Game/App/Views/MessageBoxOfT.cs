namespace Lumora;

/// <summary>A message box that is opened with settings of its own.</summary>
public abstract class MessageBox<T> : MessageBox where T : ViewParam, new()
{
    /// <summary>
    /// Those of the present opening, already while the box prepares for it. Default ones when the opener gave none of
    /// this kind.
    /// </summary>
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
