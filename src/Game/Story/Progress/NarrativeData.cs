using ProtoBuf;

namespace Lumora.Story;

[ProtoContract]
public sealed class NarrativeData
{
    [ProtoMember(1), ProtoMap(DisableMap = true)] public Dictionary<Person, PersonData> PersonProgress = [];
    /// <summary>Every story that was ever asked for, in that order.</summary>
    [ProtoMember(2)] public List<EpisodeData> StoryData = [];
    [ProtoMember(3)] public Person LastUnlockedPerson;
    /// <summary>Unused. It is only kept in the save.</summary>
    [ProtoMember(4)] public HashSet<string> NotEnoughFollowers = [];
}

[ProtoContract]
public sealed class PersonData
{
    [ProtoMember(1)] public bool IsUnlocked;
}
