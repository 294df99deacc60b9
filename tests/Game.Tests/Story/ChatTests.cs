/*
 * Plays chats from small scripts and checks timing, answers, checkpoints, video answers, skipping
 * and load errors. The constructor writes the scripts with their stage data and packs them, and
 * Options hands the folders to the game. StoryOf builds a story from script names, Start runs it
 * up to the chat page, and Posted and Say move it on. Expectations depend on the exact texts and
 * line lengths of the scripts, so a change there changes numbers in the tests.
 */
using Lumora.Data;
using Lumora.House;
using Lumora.Scenes;
using Lumora.Story;

namespace Lumora.Tests;

/// <summary>Tests of chats in the real game, with scripts that are downloaded as those of later chapters are.</summary>
public class ChatTests : PlayedGameTest
{
    /// <summary>
    /// A bar stands for a line break. The constructor puts the head of a start node before each
    /// body and the closing mark after it, so a script that opens a second node, as Retry does,
    /// closes the first itself and leaves the last one open.
    /// </summary>
    private static readonly Dictionary<string, string> Scripts = new()
    {
        ["Pace"] = $"<<SetTime 11:59:am>>|Zudo: Hi|Nola: {new string('m', 35)}|<<SetTime 9:05>>|Nobody: {string.Concat(Enumerable.Repeat("word ", 16))}|<<SetTime 9:05:AM>>|Zudo: Bye|Zudo: Bye",
        ["Retry"] = "Zudo: one|Zudo: two|<<jump Ask>>|===|title: Ask|---|<<Checkpoint Ask>>|Zudo: well?|-> no #badline|    Zudo: pity|    <<Fail>>|-> never #badline|    <<Fail>>|-> yes|<<Complete>>",
        ["Hopeless"] = "Zudo: well?|-> no #badline|    <<Fail>>",
        ["Video"] = "-> plain|-> grand #AD|Zudo: well?|-> plain|-> grand #AD|<<Complete>>",
        ["Long"] = $"{string.Concat(Enumerable.Repeat("Zudo: Hi|", 7))}-> yes|-> no|Zudo: Bye|<<Complete>>",
        ["Broken"] = "Zudo: Hi|<<jump Nowhere>>",
    };

    private readonly TrialContent _content = new();

    public ChatTests()
    {
        foreach (var (name, body) in Scripts)
        {
            _content.Write($"Remote/Trials/{name}/Chat.dialogue", $"title: Start|---|{body}|===".Replace('|', '\n'));
            _content.Write($"Remote/Trials/{name}/Stage.json", $$"""{ "$type": "ChatStageData", "_project": "Trials/{{name}}/Chat" }""");
        }
        // Without a project, this stage has no script to run.
        _content.Write("Remote/Trials/Blank/Stage.json", """{ "$type": "ChatStageData" }""");
        _content.Pack();
    }

    protected override GameOptions Options => base.Options with { ContentFolders = _content.Options().ContentFolders };

    private static ChatPage Chat => TrialChat.Page;
    private static IEnumerable<string> Said => TrialChat.Messages.Select(static message => message.Message);
    private static IEnumerable<string> Offered => Chat.AnswersPanel.Items.Select(static answer => answer.Data.Text);

    [OneTimeTearDown]
    public void DeleteTheContent() => _content.Dispose();

    [Test]
    public void MessagesWaitByTheirLengthOrForATapAndTheClockGoesOn() => Run.Play(async () =>
    {
        ExpectedErrors.AddRange("Wrong time format [9:05]", "without \"Complete\" or \"Fail\"");
        var story = await Start("Pace");
        await Posted(1);
        Assert.That(HouseManager.IsLoaded, Is.False);
        // Each wait depends on the message before it: "Hi" gets 2 seconds, 35 letters 3.5 and 80
        // characters 5. That fits a tenth of a second per character, held between 2 and 5.
        float[] waits = [await Posted(2), await Posted(3), await Posted(4)];
        Assert.That(waits, Is.EqualTo([2, 3.5f, 5]).Within(0.06));
        // The tap cuts short the wait for the fifth message, which would otherwise be 2 seconds.
        await Player.Tap("TapArea");
        Assert.That(await Posted(5), Is.LessThan(0.06));
        // A message moves the clock on by a minute, so 11:59 is followed by noon. The malformed
        // 9:05 is logged and leaves the clock alone, hence 00:01 for the third.
        Assert.That(TrialChat.Messages.Select(static message => message.Time), Is.EqualTo(["11:59 AM", "00:00 PM", "00:01 PM", "09:05 PM", "09:06 PM"]));
        Assert.That(TrialChat.Messages.Select(static message => message is NolaChatListItem), Is.EqualTo([false, true, false, false, false]));
        Assert.That(TrialChat.Messages[2].GetBelow<PersonNameLabel>()!.GetBelow<Text>()!.Value, Is.EqualTo("Unknown"));

        // The script has no Complete, which is logged as an error, yet the story still ends as
        // finished.
        await Reach<PhonePage>();
        Assert.That(story.IsFinishedOnce);
        Assert.That(Run.Errors.Count(), Is.EqualTo(2));
    });

    [Test]
    public void AFailedChatGoesBackToItsCheckpointWithoutTheWrongAnswer() => Run.Play(async () =>
    {
        var story = await Start("Retry");
        var chosen = new List<int>();
        await Player.ReadChat();
        Scene.FindFirst<PhoneChatRunner>()!.Selected += (_, index, _) => chosen.Add(index);
        Assert.That(Chat.AnswersPanel.Items.Select(static answer => answer.LocalPosition.Y), Is.EqualTo([2.2f, 0, -2.2f]));
        // A failing answer takes the chat back to the checkpoint and is left out there. The
        // messages posted since the checkpoint are taken back too, so "pity" is not in the list.
        await Say("no");
        Assert.That(Offered, Is.EqualTo(["never", "yes"]));
        await Say("never");
        Assert.That(Said, Is.EqualTo(["one", "two", "well?"]));

        story.RestartStory();
        // The old list is longer than one message, so a count of one shows that the restart has
        // begun. It keeps the wrong answers hidden, while running the story anew after its end
        // offers all three.
        await Wait.Until(static () => Said.Count() == 1, Game.Running);
        await Player.ReadChat();
        Assert.That(Said.Concat(Offered), Is.EqualTo(["one", "two", "well?", "yes"]));
        await Say("yes");
        // The index is the answer's place in the script, not in the shortened panel: "yes" gives 2
        // although it was offered alone.
        Assert.That(chosen, Is.EqualTo([0, 1, 2]));

        await Reach<PhonePage>();
        StoryManager.RunStory(story, 0);
        await Reach<ChatPage>();
        await Player.ReadChat();
        Assert.That(Said.Concat(Offered), Is.EqualTo(["one", "two", "well?", "no", "never", "yes"]));
    });

    [Test]
    public void WhoDrumsTheLinesAlongChoosesNoAnswerUntilTheFingerPauses() => Run.Play(async () =>
    {
        await Start("Video");
        await Player.ReadChat();
        // Taken while the panel is up; the later taps go to the same spot, where they first hurry
        // the messages and then meet the second pair of answers.
        var place = Player.PlaceOf(Chat.AnswersPanel.Items[0].Object);
        await Player.Tap(place);
        await Posted(1);
        await Wait.Seconds(0.4, Game.Running);
        for (var tap = 0; tap < 20; tap++)
        {
            await Player.Tap(place);
            await Wait.Seconds(0.1, Game.Running);
        }
        Assert.That((string.Join(' ', Said), Chat.AnswersPanel.IsShowed), Is.EqualTo(("plain well?", true)));
        await Wait.Seconds(0.25, Game.Running);
        await Player.Tap(place);
        await Wait.Until(static () => !Chat.AnswersPanel.IsShowed, Game.Running);
    });

    [Test]
    public void TheLastMessageRestsAboveTapToContinueOrTheAnswersInEachWindow() => Run.Play(async () =>
    {
        await Start("Long");
        await Player.ReadChat();
        await AssertRest("Sheet");
        await Player.Answer(static answer => answer.Text == "yes");
        await AssertRest("Idle");

        // Checks that the gap between the lower edge of the last message and the top of the panel
        // stays small but open at three window heights. Position.Y is the message's middle, hence
        // half its height is taken off.
        async Task AssertRest(string panel)
        {
            foreach (var height in (int[])[960, 720, 1200])
            {
                Player.Resize(540, height);
                await Wait.Seconds(0.6, Game.Running);
                var last = TrialChat.Messages[^1];
                Assert.That(last.Position.Y - last.Height / 2 - Player.Find(panel)!.GetBelow<Renderer>()!.Bounds.Max.Y, Is.InRange(0.1, 1.2), $"{panel} {height}");
            }
        }
    });

    [Test]
    public void WhenEveryAnswerWouldBeHiddenAllAreShown() => Run.Play(async () =>
    {
        await Start("Hopeless");
        await Player.ReadChat();
        // The one answer fails and would be hidden, which would leave the player without a choice,
        // so it is offered again.
        await Say("no");
        Assert.That(Said.Concat(Offered), Is.EqualTo(["well?", "no"]));
    });

    [Test]
    public void AVideoPaysForItsAnswerWhileThereIsOne() => Run.Play(async () =>
    {
        await Start("Video");
        await Player.ReadChat();
        // Videos are switched on after the first question is up, so "grand" is free there and
        // costs a video at the second.
        TrialAds.SwitchOn();
        await Player.Answer(static answer => answer.Text == "grand");
        await Player.ReadChat();
        Assert.That(Said, Is.EqualTo(["grand", "well?"]));
        Assert.That(Chat.AnswersPanel.Items.Select(static answer => answer.Data.IsAd), Is.EqualTo([false, true]));

        await Player.Answer(static answer => answer.IsAd);
        // Leaving the video early pays nothing: a message appears, the answers stay, and the same
        // one can be tried again.
        await TrialAds.Leave(Player);
        await Player.See(Localization.Texts.Common.VideoNotAvailable);
        await Wait.Seconds(1, Game.Running);
        Assert.That(Chat.AnswersPanel.IsShowed);
        await Player.Answer(static answer => answer.IsAd);
        await TrialAds.Watch(Player);
        await Wait.Seconds(1, Game.Running);
        Assert.That(Said.Last(), Is.EqualTo("grand"));
    });

    [Test]
    public void SkippingEndsOnlyTheChatThatIsOnScreen() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.EpisodesRewind);
        var skips = 0;
        PhoneChatRunner.SkipClicked += _ => skips++;
        var story = await Start("Pace", "Retry");
        await Posted(1);
        await Player.Tap("TapArea");
        await Wait.Seconds(1, Game.Running);
        await Player.Tap("Skip");
        // Two messages remain from the skipped chat, so the fourth is "two", which follows "one"
        // after the usual 2 seconds.
        Assert.That(await Posted(4), Is.EqualTo(2).Within(0.1), "the skipped message must not move the next chat on");
        await Player.ReadChat();
        Assert.That(Said.Skip(2), Is.EqualTo(["one", "two", "well?"]));

        await Player.Tap("Skip");
        await Reach<PhonePage>();
        Assert.That((skips, story.IsFinishedOnce, Player.Find("Skip") == null), Is.EqualTo((2, true, true)));
    });

    /// <summary>
    /// The 4 in the error counts the title, the dashes and "Zudo: Hi" before the jump. The second
    /// name has neither script nor stage data.
    /// </summary>
    [TestCase("Broken", "Trials/Broken/Chat.dialogue(4): There is no node Nowhere")]
    [TestCase("Unwritten", "lacks its stage data")]
    public void AStoryThatCannotLoadAsksAndOneCancelLeadsHome(string name, string error) => Run.Play(async () =>
    {
        ExpectedErrors.Add(error);
        await Reach<MainPage>();
        var story = StoryOf(name);
        StoryManager.RunStory(story, 0);
        await Press("Container/Retry");
        await Press("Container/Close");
        await Wait.Until(static () => Fade.Progress is null, Game.Running);
        // One error comes from the first load and another from the retry.
        Assert.That(Run.Errors.Count(line => line.Contains(error)), Is.AtLeast(2), string.Join('\n', Run.Errors));
        Assert.That((story.IsFinishedOnce, StoryManager.Story == null), Is.EqualTo((false, true)));
        await GoToBoard();

        StoryManager.IsExitAllowed = false;
        StoryManager.RunStory(story, 0);
        await Player.See("Container/Retry");
        Assert.That(Player.Find("Container/Close"), Is.Null);

        async Task Press(string button)
        {
            // The pause lets the box of the press before close, which could otherwise still count
            // as the opened one.
            await Wait.Seconds(1, Game.Running);
            await Wait.Until(static () => BaseMessageBox.Top is { ViewState: ViewState.Opened }, Game.Running);
            await Player.Tap(button);
        }
    });

    [Test]
    public void AChatWithoutScriptCompletesBehindTheEmptyPage() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        var story = StoryOf("Blank");
        StoryManager.RunStory(story, 0);
        await Reach<EmptyPage>();
        await Reach<PhonePage>();
        Assert.That(story.IsFinishedOnce);
    });

    private static EpisodeConfig StoryOf(params string[] scripts)
    {
        var story = new EpisodeConfig();
        Json.Overwrite(story, $$"""{ "_id": "Trial", "_dataReferences": [{{string.Join(',', scripts.Select(static name => $"\"Trials/{name}/Stage\""))}}] }""");
        return story;
    }

    [Test]
    public void TheChatBadgeShowsNothingWhileOnePersonsStoryIsMissing() => Run.Play(async () =>
    {
        var source = NotedSource.Install(SourceTrouble.Stalled);
        Json.Overwrite(Person.Troy.FindNextStory()!, """{ "_dataReferences": ["Trials/Pace/Stage"] }""");
        await Reach<MainPage>();
        PlayerDataManager.SetLevel(50);
        PlayerDataManager.Set(999, Currency.Bucks, CurrencyBarUpdateType.None);
        // Troy's story cannot arrive while the source stalls, and the badge then falls from 2 to 0
        // for both persons instead of keeping Brad's. It shows 3 once the download goes on.
        Assert.That((Meet(Person.Brad), Meet(Person.Troy)), Is.EqualTo((2, 0)));
        source.Trouble = SourceTrouble.None;
        await Wait.Until(static () => ItemNotificationManager.Chat.Amount == 3, Game.Running);

        static int Meet(Person person)
        {
            person.Unlock();
            PlayerDataManager.Receive(100, Currency.Stars, GamePlacement.Setup, CurrencyBarUpdateType.None);
            return ItemNotificationManager.Chat.Amount;
        }
    });

    private static async Task<EpisodeConfig> Start(params string[] scripts)
    {
        await Reach<MainPage>();
        var story = StoryOf(scripts);
        StoryManager.RunStory(story, 0);
        await Reach<ChatPage>();
        return story;
    }

    /// <summary>Waits until so many messages are shown, and gives the seconds that this took.</summary>
    private static async Task<float> Posted(int count)
    {
        var start = Clock.Time;
        // Having more messages than asked for counts as reached, and then the result is 0 without
        // waiting.
        if (Chat.ChatView.Count < count)
            await Wait.Until(() => Chat.ChatView.Count >= count, Game.Running);
        return Clock.Time - start;
    }

    private async Task Say(string text)
    {
        await Player.Answer(answer => answer.Text == text);
        await Player.ReadChat();
    }
}
