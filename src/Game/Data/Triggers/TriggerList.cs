namespace Lumora.Data;

/// <summary>The watched conditions of one entry of the settings.</summary>
public sealed class TriggerList : IDisposable
{
    private readonly List<BaseFeatureTrigger> _triggers = [];
    private readonly FeatureUnlockType _unlockType;

    private TriggerList(FeatureUnlockType unlockType) => _unlockType = unlockType;

    /// <summary>Apart from the wait for a later session.</summary>
    public bool IsMet => _unlockType.IsMetBy(_triggers);

    /// <summary>The later session that the entry waits for once it is met. Only the first counts, and none in "one of".</summary>
    public SessionTriggerType? Session =>
        _unlockType == FeatureUnlockType.OneOf ? null : _triggers.OfType<SessionTrigger>().FirstOrDefault()?.Data.TriggerType;

    /// <summary>Null when a condition is faulty: that is logged under the entry's name, and the other entries go on.</summary>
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

    /// <summary>Each time that a condition comes true and leaves the list met.</summary>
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
