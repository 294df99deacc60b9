using Newtonsoft.Json;

namespace Lumora.Online;

/// <summary>Keeps the player's mail as the server has it, and tells the server what was claimed. It pays nothing itself.</summary>
public static class MailService
{
    /// <summary>Fields are named as the server writes them.</summary>
    public sealed class MailDto
    {
        public string? id, title, description, attachment, expired_at;
        public int code;
        public bool read, claimed;

        /// <summary>Nothing when there is none, or it is no such record.</summary>
        public T? GetAttachment<T>() where T : class
        {
            try
            {
                return JsonConvert.DeserializeObject<T>(attachment ?? "");
            }
            catch (JsonException e)
            {
                Log.Error($"[Backend] The attachment of the mail {id} cannot be read: {e.Message}");
                return null;
            }
        }
    }

    public const float TimerDelaySeconds = 120;

    private static MailDto[]? _mails;
    private static bool _isClaiming;

    /// <summary>Nothing before the first fetch and after one that failed.</summary>
    public static IReadOnlyList<MailDto>? Mails => _mails;

    public static void Init() => BackendManager.WhenAuthenticated(Poll);

    public static void FetchMails() => Fetch().Forget();

    /// <summary>Call it in the step that pays: from here on the mails count as claimed, whatever becomes of the requests.</summary>
    public static void ClaimMailRewards(List<string>? mailIds)
    {
        if (mailIds is not null)
            Claim([.. mailIds.Where(MarkClaimed)]).Forget();
    }

    public static Task ClaimMailReward(string? id) => MarkClaimed(id) ? Claim([id!]) : Task.CompletedTask;

    private static void Poll()
    {
        FetchMails();
        StartTimer();
    }

    private static void StartTimer()
    {
        var timer = new Timer();
        timer.Elapsed += Poll;
        timer.StartTimer(TimeSpan.FromSeconds(TimerDelaySeconds));
    }

    private static async Task Fetch()
    {
        _mails = (await BackendManager.GetMails())?.OfType<MailDto>().ToArray();
        // Paid, and the server does not know.
        ClaimMailRewards(_mails?.Where(static mail => !mail.claimed && MailDataManager.IsPaid(mail.id)).Select(static mail => mail.id!).ToList());
    }

    /// <summary>Whether the claim can be sent.</summary>
    private static bool MarkClaimed(string? id)
    {
        if (id is null)
            return false;
        var mail = _mails?.FirstOrDefault(mail => mail.id == id);
        // A fetch that failed while the prize was on screen has taken the list away; the next one sends the claim.
        if (mail is not null || _mails is null)
            MailDataManager.MarkPaid(id);
        if (mail is null)
            Log.Warning($"Mail with id {id} not found");
        else
            mail.claimed = true;
        return mail is not null;
    }

    private static async Task Claim(string[] ids)
    {
        while (_isClaiming)
            await Wait.NextFrame(Game.Running);
        _isClaiming = true;
        try
        {
            foreach (var id in ids)
                await BackendManager.ClaimMail(id);
        }
        finally
        {
            _isClaiming = false;
        }
    }
}
