namespace Velmoran.UI;

/// <summary>How far one part of the loading is, in percent.</summary>
public sealed class LoadingProgress
{
    /// <summary>How many percent one report adds.</summary>
    public float Step;

    private float _value;

    public LoadingProgress(LoadingProgressView? view = null) => view?.Add(this);

    public float Value { get => _value; set => _value = Math.Clamp(value, 0, 100); }

    public void Report() => Value += Step;
}
