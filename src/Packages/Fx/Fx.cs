using Engine;

namespace Velmoran;

/// <summary>An entry of the effect registry. It goes by the name of its template.</summary>
public sealed class Fx
{
    public SceneObject? SceneObject;
    public EffectGroup Group = new();
    /// <summary>So many copies are made in advance.</summary>
    public int InstancesCount = 1;

    public string Name => SceneObject == null ? "" : SceneObject.Name;
}

/// <summary>Effects that can be given back together.</summary>
public sealed class EffectGroup
{
    public string Name = "";
}
