using Lumora.Data;
using ProtoBuf;

namespace Lumora.Online;

[ProtoContract]
public sealed class MailData
{
    [ProtoMember(1)] public HashSet<string> PaidIds = [];
}

/// <summary>
/// The ids of all mails whose reward has been paid, even if the server does not know it yet. They are saved
/// in the cloud together with the player's balance.
/// </summary>
public sealed class MailDataManager : SingletonCloudSavableDataManager<MailDataManager, MailData>
{
    public static bool IsPaid(string? id) => id is not null && Instance.Data.PaidIds.Contains(id);

    public static void MarkPaid(string id)
    {
        if (Instance.Data.PaidIds.Add(id))
            Instance.Save();
    }
}
