namespace Lumora.Data;

/// <summary>Watches the conditions under which views and token pictures are downloaded.</summary>
internal sealed class DownloadTriggers
{
    private readonly List<TriggerList> _watched = [];

    /// <summary>Calls <paramref name="met"/> as soon as the conditions are met. It is never called for an empty list, nor for one that also asks for
    /// a later session, because that wait is not saved.</summary>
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
