using Lumora.Data;
using ProtoBuf;

namespace Lumora.Online;

[ProtoContract]
public sealed class MailData
{
    [ProtoMember(1)] public HashSet<string> PaidIds = [];
}

/// <summary>The mails that have been paid, whether or not the server has heard of it. They travel with the wallet that holds their prize.</summary>
public sealed class MailDataManager : SingletonCloudSavableDataManager<MailDataManager, MailData>
{
    public static bool IsPaid(string? id) => id is not null && Instance.Data.PaidIds.Contains(id);

    public static void MarkPaid(string id)
    {
        if (Instance.Data.PaidIds.Add(id))
            Instance.Save();
    }
}
