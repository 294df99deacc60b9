/*
 * Runs the cross promotion against a local TrialPublisher, which serves the list of games and
 * their clips and records each request. Begin starts the publisher and lets the list and clips
 * arrive; ShowBox then puts a box into the scene and shows it. Results are read from the
 * publisher's requests, the reports held in memory, the clip files and the pages the device
 * opened. Tests that change the publisher's list or its Trouble do so before Begin, as the list is
 * fetched there.
 */
using Lumora.Online;
using Lumora.Scenes;
using Newtonsoft.Json.Linq;

namespace Lumora.Tests;

public class PromotionTests : GameTest
{
    private readonly TestDevice _device = new();
    private readonly Player _player = new();
    private TrialPublisher _publisher = null!;

    protected override GameOptions Options => TrialContent.WithoutRemote with { Device = _device };

    /// <summary>
    /// A missing extra2 leaves no space at the end, but a missing extra1 leaves one in front, which
    /// is why cross_show is compared with " harbour".
    /// </summary>
    private static string[] Reported(string name) =>
        [.. PKBridgeManager.Instance.Native.Reports.InMemory.Where(r => Equals(r["name"], name)).Select(r => $"{r["extra1"]} {r["extra2"]}".TrimEnd())];

    /// <summary>
    /// Sorted, so that a comparison does not depend on the order in which clips were stored.
    /// </summary>
    private string[] Clips => [.. Files.Keys.Where(name => name.StartsWith("crosspromo_")).Order()];

    [SetUp]
    public void Open()
    {
        // The device is made once with the fixture, so pages opened by an earlier test could
        // otherwise be counted again.
        _device.Opened.Clear();
        _publisher = new();
    }

    [TearDown]
    public void Close() => _publisher.Dispose();

    [Test]
    public void TheListIsFetchedAndItsClipsAreKept()
    {
        Begin();
        Assert.That(CrossPromoService.Instance.IsAvailable());
        Assert.That(_publisher.Lines, Is.EqualTo(["POST /promo/v1", "GET /clips/harbour", "GET /clips/park"]));
        // The pattern fixes the order of the parameters, demands an empty idfa and allows a
        // negative memory.
        Assert.That(_publisher.Requests[0].Line, Does.Match(@"\?bundle=[^&]*&os=android&idfa=&device_id=[-\w]+&lang=en&pellkit=2026062300&_=\d{9}&memory=-?\d+&device_os=[^&]*&device_name=[^&]*$"));
        Assert.That(_publisher.Requests[0].Line, Does.Not.Contain(Device.Id), "with that anybody could log in as the player");
        Assert.That(Clips, Is.EqualTo(["crosspromo_harbour.mp4", "crosspromo_park.mp4"]));
        Assert.That(Reported("cross_config"), Is.EqualTo(["""["harbour","park"]"""]));
        Assert.That(Reported("cross_downloaded"), Is.EqualTo(["""{"harbour":"Harbour Lights","park":"Park Bench"}"""]));
        Assert.That(Reported("cross_cached"), Is.EqualTo(Reported("cross_downloaded")));
        Assert.That(Reported("cross_installed"), Is.EqualTo(["No installed apps"]));
    }

    [Test]
    public void TheNextRunFetchesOnlyWhatIsNewAndForgetsWhatIsOver()
    {
        Begin();
        // This file has another prefix than the clips, so Clips cannot show whether it is removed;
        // the last check looks for it by name.
        Files["pellpromo_old"] = [1];
        _publisher.List = _publisher.List.Replace("park", "market");
        // Slicing from this count on leaves only the requests of the second run.
        var asked = _publisher.Requests.Length;
        Restart();
        Begin();
        // The request names the clips already held, including park, although the new list no
        // longer has it.
        Assert.That(_publisher.Requests[asked].Body, Is.EqualTo("""["harbour","park"]"""));
        // Harbour is not fetched again, as its clip is still there from the first run.
        Assert.That(_publisher.Lines[asked..], Is.EqualTo(["POST /promo/v1", "GET /clips/market"]));
        Assert.That(Clips, Is.EqualTo(["crosspromo_harbour.mp4", "crosspromo_market.mp4"]));
        Assert.That(Files.Keys, Has.No.Member("pellpromo_old"));
    }

    [Test]
    public void WithoutAnAddressOrAConsentNothingIsAsked()
    {
        Run.Step(3);
        // Without an address Init stays silent: the single exception expected below belongs to the
        // http address that follows.
        CrossPromo.Init();
        PKManager.Instance.RemoteConfig.AdsSettings.CrossPromoAddress = "http://example.org/";
        CrossPromo.Init();
        Assert.That(Reported("pk_vantor_exception"), Is.EqualTo(["\"http://example.org/\" is no https address"]));
        Restart();
        PKManager.Instance.RevokeGdprConsent();
        Begin();
        Assert.That(_publisher.Requests, Is.Empty);
    }

    [Test]
    public void AConsentTakenBackLaterClosesItToo()
    {
        Begin();
        var asked = _publisher.Requests.Length;
        var box = ShowBox();
        Run.Step(3);
        PKManager.Instance.RevokeGdprConsent();
        Run.Play(() => _player.Tap("PromoBox"));
        Run.Step(3);
        // The tap after the withdrawal opens the page but is not counted: the requests below hold
        // no "GET /tapped", only the view from before it.
        Assert.That(_device.Opened, Has.Count.EqualTo(1), "the page still opens");
        box.Get<CrossPromo>()!.Hide();
        box.Get<CrossPromo>()!.Show();
        Run.Step(5);
        Assert.That(box.Active, Is.False);
        Assert.That(_publisher.Lines[asked..], Is.EqualTo(["GET /seen/harbour"]));
    }

    [Test]
    public void AnIdThatNamesNoFileIsLeftOut()
    {
        // Each id but the last has a character unfit for a file name, or is empty or null.
        // Append(null) adds an entry that is no object at all, which must not stop "fine" from
        // being taken.
        var lines = new[] { "../up", "a/b", "c:d", "*", "", null, "fine" }.Select(id => new JObject { ["external_id"] = id, ["creative_type"] = "video", ["creative_url"] = "{0}clip" });
        _publisher.List = new JObject { ["lines"] = new JArray(lines.Append(null)) }.ToString();
        Begin();
        Assert.That(Clips, Is.EqualTo(["crosspromo_fine.mp4"]));
        Assert.That(Reported("cross_config"), Is.EqualTo(["""["fine"]"""]));
    }

    /// <summary>
    /// The second argument is the expected start of the exception report. An empty list and a bare
    /// null are valid answers without games, so they report nothing.
    /// </summary>
    [TestCase("<html>", "Error parsing response.")]
    [TestCase("""{ "lines": 5 }""", "Error parsing response.")]
    [TestCase("""{ "lines": [] }""", null)]
    [TestCase("null", null)]
    public void AnAnswerWithoutGamesOpensNoBox(string answer, string? error)
    {
        _publisher.List = answer;
        Begin();
        Assert.That(ShowBox().Active, Is.False);
        Assert.That(Reported("pk_vantor_exception"), error is null ? Is.Empty : Has.Exactly(1).StartsWith(error));
        Assert.That(Run.Errors, Is.Empty);
    }

    [Test]
    public void ShowsTakeTurnsAmongTheClipsThatCame()
    {
        // LINE:id is only a mark that the loop below replaces with an entry, so the text becomes
        // valid JSON after the last pass.
        _publisher.List = """{ "lines": [ LINE:harbour, LINE:gone, LINE:park ] }""";
        foreach (var id in new[] { "harbour", "gone", "park" })
            _publisher.List = _publisher.List.Replace($"LINE:{id}", $$"""{ "external_id": "{{id}}", "creative_type": "video", "creative_url": "{0}clips/{{id}}" }""");
        // A number makes the publisher answer with that status; null lets it answer as usual.
        _publisher.Trouble = line => line.Contains("gone") ? 404 : null;
        Begin();
        var box = ShowBox().Get<CrossPromo>()!;
        // ShowBox has shown the box once already, so with these three there are four shows, and
        // the clip that failed to load gets no turn.
        for (var i = 0; i < 3; i++)
            box.Show();
        Assert.That(Reported("cross_show"), Is.EqualTo(new[] { "harbour", "park", "harbour", "park" }.Select(id => $" {id}")));
    }

    /// <summary>
    /// An empty page leads to the store page of app_store_id, with "a&amp;b" escaped as "a%26b". A
    /// file address opens nothing, yet its taps are counted too.
    /// </summary>
    [TestCase("{0}games/harbour", true)]
    [TestCase("", true)]
    [TestCase("file:///etc/passwd", false)]
    public void ATapIsCountedAndLeadsToAWebPage(string page, bool opens)
    {
        _publisher.List = _publisher.List.Replace("{0}games/harbour", page).Replace("\"app_title\": \"Harbour Lights\"", "\"app_title\": \"Harbour Lights\", \"app_store_id\": \"a&b\"");
        Begin();
        ShowBox();
        Run.Play(() => _player.Tap("PromoBox"));
        Run.Step(3);
        Run.Play(() => _player.Tap("PromoBox"));
        Run.Step(3);
        var taps = _publisher.Requests.Where(r => r.Line.StartsWith("GET /tapped")).Select(r => r.Line).ToArray();
        // Both taps are counted, each with a click id of its own.
        Assert.That(taps, Has.Length.EqualTo(2).And.All.Match(@"\?game=harbour&click_id=\w{10}$"));
        Assert.That(taps[0], Is.Not.EqualTo(taps[1]));
        var expected = page == "" ? "https://play.google.com/store/apps/details?id=a%26b" : page.Replace("{0}", _publisher.Address);
        Assert.That(_device.Opened.Select(uri => uri.AbsoluteUri), Is.EqualTo(opens ? [expected, expected] : Array.Empty<string>()));
    }

    [Test]
    public void ACatalogueTakesThePlaceOfThePage()
    {
        _publisher.List = _publisher.List.Replace("\"external_id\": \"harbour\"", "\"external_id\": \"harbour\", \"hasCatalog\": true, \"catalogParams\": \"sea\"");
        Begin();
        ShowBox();
        Run.Play(() => _player.Tap("PromoBox"));
        Run.Step(3);
        Assert.That(PKBridgeManager.Instance.Native.Reports.InMemory.Select(r => r.Method), Has.Member("trackPellCatalogueOffer").And.Member("showPellCatalogue"));
        // Neither a click id nor a web page may arise when the catalogue opens instead.
        Assert.That(Reported("cross_click_id"), Is.Empty);
        Assert.That(_device.Opened, Is.Empty);
    }

    [Test]
    public void AClipThatCannotBePlayedClosesTheBoxAndCountsAsUnseen()
    {
        Begin();
        // The template differs from the usual trial one; its clip fails, so the box closes and no
        // view is sent to the publisher.
        Assert.That(ShowBox("Pellkit/PromoBox").Active, Is.False);
        Run.Step(3);
        Assert.That(Reported("cross_error"), Is.EqualTo(["This game cannot play films."]));
        Assert.That(_publisher.Lines, Has.None.StartsWith("GET /seen"));
    }

    // A unit of the world is 90 pixels.
    [TestCase(629.75f, "Ref 1440×2960 (override) | need ≥ 630 px | current 630×900 px | OK")]
    [TestCase(629.5f, "Ref 1440×2960 (override) | need ≥ 630 px | current 629×900 px | TOO SMALL")]
    public void ABoxHasToBeLargeEnough(float pixels, string status)
    {
        var box = new SceneObject("Box");
        // Dividing by 90 turns pixels into units, and a height of 10 units gives the 900 px in the
        // status. A width of 629.75 px still passes as 630, while 629.5 is shown as 629 and is too
        // small.
        box.Add<Image>().Size = new(pixels / 90, 10);
        var check = box.Add<PromoBoxResizer>();
        check.overrideReferenceResolution = true;
        check.Recalculate();
        Assert.That((check.minPx, check.status), Is.EqualTo((630f, status)));
    }

    /// <summary>
    /// Both templates get the same name, so that a tap on "PromoBox" finds either. The cameras are
    /// copied in first.
    /// </summary>
    private static SceneObject ShowBox(string template = "Trials/PromoBox")
    {
        Resources.Load<SceneObject>("UI/Cameras")!.Copy();
        var box = Resources.Load<SceneObject>(template)!.Copy();
        box.Name = "PromoBox";
        box.SetLayer(LayerHelper.Page, withChildren: true);
        box.Get<CrossPromo>()!.Show();
        return box;
    }

    /// <summary>
    /// The first steps let the game start before the publisher is set up; the twenty after it leave
    /// time for the list and the clips.
    /// </summary>
    private void Begin()
    {
        Run.Step(3);
        _publisher.Begin();
        Run.Step(20);
    }
}
