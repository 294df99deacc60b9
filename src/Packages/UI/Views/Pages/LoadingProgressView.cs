namespace Velmoran.UI;

/// <summary>Shows several progresses as one: their mean in percent.</summary>
public sealed class LoadingProgressView
{
    private readonly HashSet<LoadingProgress> _progresses = [];

    public float Value => _progresses.Count == 0 ? 0 : _progresses.Average(static p => p.Value);

    public void Add(LoadingProgress progress) => _progresses.Add(progress);
}
