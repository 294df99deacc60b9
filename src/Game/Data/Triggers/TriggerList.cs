namespace Lumora.Data;

/// <summary>Watches all conditions of one entry in the settings.</summary>
public sealed class TriggerList : IDisposable
{
    private readonly List<BaseFeatureTrigger> _triggers = [];
    private readonly FeatureUnlockType _unlockType;

    private TriggerList(FeatureUnlockType unlockType) => _unlockType = unlockType;

    /// <summary>Whether the conditions are met, apart from the wait for a later session.</summary>
    public bool IsMet => _unlockType.IsMetBy(_triggers);

    /// <summary>The later session for which the entry waits once its conditions are met. Only the first such condition counts, and none if one met
    /// condition is enough.</summary>
    public SessionTriggerType? Session =>
        _unlockType == FeatureUnlockType.OneOf ? null : _triggers.OfType<SessionTrigger>().FirstOrDefault()?.Data.TriggerType;

    /// <summary>Creates the list. It returns null if a condition is faulty, and logs that under the entry's name.</summary>
    public static TriggerList? Build(string entryName, FeatureUnlockType unlockType, List<BaseTriggerData> conditions, bool fromMigration = false)
    {
        var list = new TriggerList(unlockType);
        try
        {
            foreach (var condition in conditions)
                list._triggers.Add(FeatureTriggerFactory.GetTrigger(condition, fromMigration));
            return list;
        }
        catch (Exception e)
        {
            list.Dispose();
            Log.Exception(e, entryName);
            return null;
        }
    }

    /// <summary>Calls <paramref name="met"/> each time a condition comes true and the list is then met.</summary>
    public void Subscribe(Action met)
    {
        foreach (var trigger in _triggers)
            trigger.FeatureUnlocked += () =>
            {
                if (IsMet)
                    met();
            };
    }

    public void Dispose() => _triggers.ForEach(static trigger => trigger.Dispose());
}
