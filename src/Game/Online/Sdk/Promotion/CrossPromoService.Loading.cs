/*
 * Loads the list of the publisher's other games and keeps their films in the data folder, as a
 * cache between launches. Init checks the address and the consent and starts Load, which sends the
 * ids of the cached films and passes the answer to Process. Process fills _lines, deletes films
 * that are no longer listed, downloads missing ones and then marks which games are installed and
 * which films are there.
 */
using Newtonsoft.Json;

namespace Lumora.Online;

// Loads the publisher's list of games and the clips for it.
public sealed partial class CrossPromoService
{
    /// <summary>
    /// Each limit applies to one request. Films are fetched one after another, so four missing
    /// films can take about 12 seconds.
    /// </summary>
    private const int ListSeconds = 3, CreativeSeconds = 3;
    private const string OldFiles = "pellpromo_*";

    private static string CachedFiles => $"{CrossPromoResponseLine.FilePrefix}*{CrossPromoResponseLine.VideoEnding}";

    /// <summary>
    /// Loads the list of the publisher's other games, once in each launch. If that fails, it is only tried again at the next launch.
    /// </summary>
    public void Init()
    {
        if (_wasInitialized)
        {
            PellkitDebug.Log("[CrossPromo] init was started earlier.");
            return;
        }
        if (PKManager.Instance.RemoteConfig.AdsSettings.CrossPromoAddress is not { Length: > 0 } address || !HasConsent)
            return;
        // Set only after the checks above, so a call without an address or consent can be repeated
        // later. From here on, a further call only writes to the log.
        _wasInitialized = true;
        if (Uri.TryCreate(address, UriKind.Absolute, out var uri) && PKNetworkService.IsSafe(uri))
            Load(address).Forget();
        else
            HandleError($"\"{address}\" is no https address");
    }

    private static string CachedFile(string externalId) => CrossPromoResponseLine.FilePrefix + externalId + CrossPromoResponseLine.VideoEnding;

    private static string ListUrl(string address)
    {
        // Read once, because each access to RuntimeInfo asks the bridge and parses the JSON again.
        var device = PKManager.Instance.RuntimeInfo;
        return $"{address.TrimEnd('/')}/promo/v1?bundle={Application.Name}&os=android&idfa={device.Idfa}&device_id={device.Idfv}&lang={device.Language}"
            + $"&pellkit={PKManager.Version}&_={Chance.Range(100000000, 900000000)}&memory={Device.Memory}"
            + $"&device_os={Uri.EscapeDataString(device.DeviceOs)}&device_name={Uri.EscapeDataString(device.DeviceModel)}";
    }

    private async Task Load(string address)
    {
        Delete(DataFolder.List(OldFiles));
        PellkitDebug.Log($"Getting cross promo config from {ListUrl(address)}");
        // Cuts the id out of each file name: "crosspromo_42.mp4" gives "42". CachedFile does the
        // reverse.
        string[] cached = [.. DataFolder.List(CachedFiles).Select(static name => name[CrossPromoResponseLine.FilePrefix.Length..^CrossPromoResponseLine.VideoEnding.Length])];
        var answer = await PKNetworkService.PostJson(ListUrl(address), cached.Length == 0 ? "" : JsonConvert.SerializeObject(cached), ListSeconds);
        // An empty answer counts as a failure too. The cached films and _lines stay as they were,
        // and _isInitialized is not set.
        if (answer.IsFailed || answer.Data.Length == 0)
        {
            PellkitDebug.LogError($"[CrossPromo] {answer.Error}");
            return;
        }
        await Process(answer.Text, cached);
        // Also reached when the text could not be parsed or the list is empty, so it tells that
        // loading has ended, not that there is a film to show.
        _isInitialized = true;
    }

    private async Task Process(string text, string[] cached)
    {
        try
        {
            // Drops null entries and those whose id cannot be part of a file name; the steps below
            // rely on ExternalId being set. After a parsing error, _lines keeps its earlier value.
            _lines = [.. CrossPromoResponse.Parse(text).Lines.OfType<CrossPromoResponseLine>().Where(static line => line.IsUsable)];
        }
        catch (JsonException e)
        {
            HandleError($"Error parsing response. Message: {e.Message}, Data Size: {text.Length}");
            return;
        }
        var ids = JsonConvert.SerializeObject(_lines.Select(static line => line.ExternalId));
        Pellkit.trackEvent("cross_config", ids);
        PellkitDebug.Log($"Cross config: - {ids}");
        // An empty list leaves the cache alone. Otherwise, with films a and b cached and b and c
        // listed, only a is deleted.
        if (_lines.Length > 0)
            Delete(cached.Except(_lines.Select(static line => line.ExternalId!)).Select(CachedFile));
        // Must come before the check, which sets WasLoaded from the files that exist by then.
        await DownloadCreatives();
        CheckInstalledAndCached();
    }

    private async Task DownloadCreatives()
    {
        if (_lines.Length == 0)
        {
            PellkitDebug.LogWarning("[CrossPromo][DownloadCrossPromoCreatives] lines is empty");
            return;
        }
        var downloaded = new Dictionary<string, string>();
        // Of several lines with the same id, only the first one's film is fetched.
        foreach (var line in _lines.DistinctBy(static line => line.ExternalId))
        {
            if (line.WasInstalled)
            {
                PellkitDebug.Log($"app_title: {line.AppTitle} with {line.ExternalId} already installed.");
                continue;
            }
            // Consent is checked again for each film, because it may change while the previous one
            // is loading.
            if (DataFolder.Exists(line.GetLocalName()) || !HasConsent)
                continue;
            var answer = await PKNetworkService.Get(line.CreativeUrl, CreativeSeconds);
            if (answer.IsFailed || answer.Data.Length == 0)
                PellkitDebug.LogError($"Download error: {answer.IsFailed}. (external_id: {line.ExternalId}, creative_url: {line.CreativeUrl}).");
            else if (Save(line, answer.Data))
                downloaded[line.ExternalId!] = line.AppTitle ?? "";
        }
        Report("cross_downloaded", "Download creatives", downloaded, "No downloaded cross promo creatives");
    }

    private void CheckInstalledAndCached()
    {
        if (_lines.Length == 0)
        {
            PellkitDebug.LogWarning("[CrossPromo][CheckAppInstalledAndCachedCreatives] Cross promo lines are empty.");
            return;
        }
        Dictionary<string, string> installed = [], cached = [];
        foreach (var campaign in _lines.GroupBy(static line => line.ExternalId!))
        {
            var titles = string.Join(", ", Distinct(campaign.Select(static line => line.AppTitle)));
            var isInstalled = Distinct(campaign.Select(static line => line.AppScheme)).Any(PKBridgeManager.IsAppInstalled);
            var isCached = campaign.Any(static line => DataFolder.Exists(line.GetLocalName()));
            if (isInstalled)
                installed[campaign.Key] = titles;
            if (isCached)
                cached[campaign.Key] = titles;
            // An installed app or a stored film found for one line counts for all lines with the
            // same id. The flags are only raised here, never cleared.
            foreach (var line in campaign)
                (line.WasInstalled, line.WasLoaded) = (line.WasInstalled || isInstalled, line.WasLoaded || isCached);
        }
        Report("cross_installed", "Installed apps", installed, "No installed apps");
        Report("cross_cached", "Cached creatives", cached, "No cached creatives");

        static IEnumerable<string> Distinct(IEnumerable<string?> texts) => texts.OfType<string>().Where(static text => text != "").Distinct();
    }

    private static void Report(string name, string what, Dictionary<string, string> titles, string none)
    {
        var text = titles.Count == 0 ? none : JsonConvert.SerializeObject(titles);
        Pellkit.trackEvent(name, text);
        PellkitDebug.Log($"[CrossPromo] {what}: - {text}");
    }

    private static bool Save(CrossPromoResponseLine line, byte[] clip)
    {
        try
        {
            DataFolder.Replace(new Dictionary<string, byte[]> { [line.GetLocalName()] = clip });
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            HandleError($"[DownloadCrossPromoCreatives] Error saving file. Line: {line.CreativeUrl}, Exception: {e}", line.ExternalId);
            return false;
        }
    }

    /// <summary>
    /// The sequence is enumerated inside the try block. The first file that cannot be deleted ends
    /// the loop, and the files after it stay in the folder.
    /// </summary>
    private static void Delete(IEnumerable<string> files)
    {
        try
        {
            foreach (var file in files)
                DataFolder.Delete(file);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            HandleError($"Removing creatives from cache exception {e.Message}, {e.StackTrace}");
        }
    }
}
