namespace Lumora.Data;

/// <summary>Says whether all conditions of a list must be met, or one of them.</summary>
public enum FeatureUnlockType { AllTriggers = 1, OneOf = 2 }

public static class FeatureUnlockTypeExtensions
{
    /// <summary>Whether the conditions are met. Those that ask for a later session are left to the owner of the list.</summary>
    public static bool IsMetBy(this FeatureUnlockType type, List<BaseFeatureTrigger> triggers) => type == FeatureUnlockType.OneOf
        ? triggers.Exists(static trigger => trigger.IsFeatureUnlocked)
        : triggers.TrueForAll(static trigger => trigger is SessionTrigger || trigger.IsFeatureUnlocked);
}
