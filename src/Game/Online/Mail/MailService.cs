using Newtonsoft.Json;

namespace Lumora.Online;

/// <summary>Loads the player's mails from the server, and tells the server which of them have been claimed. The caller pays the rewards.</summary>
public static class MailService
{
    /// <summary>One mail from the server to the player. Fields have the names that the server uses.</summary>
    public sealed class MailDto
    {
        public string? id, title, description, attachment, expired_at;
        public int code;
        public bool read, claimed;

        /// <summary>Reads the data that is attached to the mail. Null when there is none or it is of another type.</summary>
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

    /// <summary>The player's mails. Null before the first request and after one that has failed.</summary>
    public static IReadOnlyList<MailDto>? Mails => _mails;

    public static void Init() => BackendManager.WhenAuthenticated(Poll);

    public static void FetchMails() => Fetch().Forget();

    /// <summary>
    /// Marks mails as claimed and tells the server. Call this together with the payment of their rewards, because they count as claimed even if the
    /// server cannot be reached.
    /// </summary>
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
        // Claims mails that have been paid although the server does not know it yet.
        ClaimMailRewards(_mails?.Where(static mail => !mail.claimed && MailDataManager.IsPaid(mail.id)).Select(static mail => mail.id!).ToList());
    }

    /// <summary>Marks a mail as claimed. Returns whether the server can be told about it now.</summary>
    private static bool MarkClaimed(string? id)
    {
        if (id is null)
            return false;
        var mail = _mails?.FirstOrDefault(mail => mail.id == id);
        // The list is missing if a request has failed while the reward was on screen. The next successful request sends the claim.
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
