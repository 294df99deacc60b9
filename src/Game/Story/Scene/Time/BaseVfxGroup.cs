namespace Lumora.Story;

/// <summary>Effects of a scene that are started together, each after its own delay.</summary>
public sealed class BaseVfxGroup : Component
{
    [Stored] private List<VfxUtils.BaseVfxData> _vfx = [];

    /// <summary>The effects, to be passed to the scene's <c>SetUpVfxs</c>.</summary>
    public List<VfxUtils.BaseVfxData> Vfx => _vfx;

    public void Play() => _vfx.ForEach(VfxUtils.Play);
}
