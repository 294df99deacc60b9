namespace Engine;

/// <summary>Keeps the template of an instance loaded for as long as the instance lives.</summary>
internal sealed class TrackedInstance : Component
{
    private OperationHandle? _template;

    /// <summary>Whether this instance keeps a template loaded. A copy of an instance does not, nor does one that is being destroyed.</summary>
    public bool IsHeld => _template is not null;

    public void Hold(OperationHandle template)
    {
        // An instance may destroy itself while it wakes.
        if (IsDestroyed)
            template.Release();
        else
            _template = template;
    }

    protected override void OnDestroy()
    {
        _template?.Release();
        _template = null;
    }
}
