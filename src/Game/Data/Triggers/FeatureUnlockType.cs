namespace Lumora.Data;

/// <summary>How a list of conditions is combined.</summary>
public enum FeatureUnlockType { AllTriggers = 1, OneOf = 2 }

public static class FeatureUnlockTypeExtensions
{
    /// <summary>Session conditions are left to the owner of the list.</summary>
    public static bool IsMetBy(this FeatureUnlockType type, List<BaseFeatureTrigger> triggers) => type == FeatureUnlockType.OneOf
        ? triggers.Exists(static trigger => trigger.IsFeatureUnlocked)
        : triggers.TrueForAll(static trigger => trigger is SessionTrigger || trigger.IsFeatureUnlocked);
}
