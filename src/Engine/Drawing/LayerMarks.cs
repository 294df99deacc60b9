namespace Engine;

/// <summary>
/// Remembers the layers on which cameras have drawn a shared mesh or material since it last changed, so that a change is told only to the cameras
/// that show it. The next change of the same frame costs nothing.
/// </summary>
internal struct LayerMarks
{
    private uint _layers;

    public void Add(int layer) => _layers |= 1u << layer;

    public void RaiseChange()
    {
        if (_layers == 0 || !Game.IsRunning)
            return;
        var versions = Game.Current.World.LayerVersions;
        for (var layer = 0; layer < versions.Length; layer++)
            if ((_layers & 1u << layer) != 0)
                versions[layer]++;
        _layers = 0;
    }
}
