namespace Lumora.Data;

/// <summary>The conditions of downloads, as views and token pictures share them.</summary>
internal sealed class DownloadTriggers
{
    private readonly List<TriggerList> _watched = [];

    /// <summary>Nothing is fetched without a condition, nor with "all" and a later session: no wait is saved for it.</summary>
    public void Watch(string entryName, FeatureUnlockType unlockType, List<BaseTriggerData> conditions, Action met)
    {
        if (conditions.Count == 0 || TriggerList.Build(entryName, unlockType, conditions) is not { } triggers)
            return;
        if (triggers is { IsMet: false, Session: null })
        {
            _watched.Add(triggers);
            triggers.Subscribe(met);
            return;
        }
        triggers.Dispose();
        if (triggers.Session is null)
            met();
    }

    public void Clear()
    {
        _watched.ForEach(static triggers => triggers.Dispose());
        _watched.Clear();
    }
}
