using Lumora.Data;
using ProtoBuf;

namespace Lumora.Online;

[ProtoContract]
public sealed class MailData
{
    [ProtoMember(1)] public HashSet<string> PaidIds = [];
}

/// <summary>
/// The ids of all mails whose rewards the player has received, even if the server does not know that yet. They are saved in the cloud together with
/// the player's balance, so that no mail is paid twice.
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
