using System.Diagnostics.CodeAnalysis;

namespace Velmoran.AssetManagement;

/// <summary>One progress made of several, such as that of many assets on one bar. It can itself be a part of another one.</summary>
public class Progresses : Progress<float>
{
    private readonly Dictionary<string, Progress<float>> _progresses = [];
    private IProgress<float>? _mainProgress;
    private int _capacity;

    public Progresses() { }
    public Progresses(string id, IProgress<float>? mainProgress, int capacity) : base(id) => (_mainProgress, _capacity) = (mainProgress, capacity);

    public Progresses SetMainProgress(IProgress<float>? progress)
    {
        _mainProgress = progress;
        return this;
    }

    /// <summary>Sets how many parts make up the whole. Call it before the first of them reports.</summary>
    public Progresses SetCapacity(int capacity)
    {
        _capacity = capacity;
        return this;
    }

    public bool Contains(string id) => _progresses.ContainsKey(id);
    public bool TryGet(string id, [NotNullWhen(true)] out Progress<float>? child) => _progresses.TryGetValue(id, out child);

    public IProgress<float> GetOrCreate(string id) => GetOrCreate<Progress<float>>(id)!;

    /// <summary>Returns the part with the id and creates it if needed. Returns null when that part is of another class.</summary>
    public T? GetOrCreate<T>(string id) where T : Progress<float>, new()
    {
        if (_progresses.TryGetValue(id, out var known))
            return known as T;
        var child = new T();
        child.SetId(id);
        _progresses.Add(id, child);
        child.Changed += OnChildChanged;
        return child;
    }

    private void OnChildChanged(Progress<float> child, float value)
    {
        // Without a capacity there is no whole yet that the parts could be measured by.
        Value = _capacity > 0 ? _progresses.Values.Sum(p => p.Value) / _capacity : 0;
        _mainProgress?.Report(Value);
    }
}
