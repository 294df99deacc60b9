using ProtoBuf;

namespace Lumora.Tutorials;

[ProtoContract]
public sealed class TutorialData
{
    [ProtoMember(1)] public HashSet<TutorialId> CompletedTutorialSteps = [];
    [ProtoMember(2)] public HashSet<string> Keys = [];
    /// <summary>How many steps of lessons have been reported.</summary>
    [ProtoMember(3)] public int TutorialStepIndex;
    [ProtoMember(4)] public Dictionary<string, TutorialRunnerStep> AnalyticsSteps = [];
    [ProtoMember(5)] public HashSet<string> UsedTaskPresets = [];
    [ProtoMember(6)] public Dictionary<string, TutorialCustomData> CustomDatas = [];
}

/// <summary>The steps of one lesson that have been reported.</summary>
[ProtoContract]
public sealed class TutorialRunnerStep
{
    [ProtoMember(1)] public HashSet<string> AnalyticStepsSent = [];
}
