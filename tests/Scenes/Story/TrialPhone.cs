/*
 * Fills the phone page with test stories and puts the player's progress into a known state.
 * Install registers the stories and writes the two config tables that give their slices and their
 * order for each person. PlayAhead then marks some of them as played; it looks them up by id, so
 * Install has to run first. The lookups at the top let a test reach the page's rows and cards.
 */
using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>A catalogue of made-up stories that end as soon as they start, and a profile in which they show every kind of card.</summary>
public static class TrialPhone
{
    public const string Completed = "Completed", RewardWaiting = "RewardWaiting", Begun = "Begun", Later = "Later";
    public const string ChoicesLeft = "ChoicesLeft", AboveLevel = "AboveLevel", ChatRead = "ChatRead", ChatNext = "ChatNext", ChatLater = "ChatLater";

    /// <summary>
    /// Opens an empty page before it reports completion, so a story made of this stage ends without
    /// any input.
    /// </summary>
    private sealed class InstantStage(EpisodeConfig episode) : BaseStage(episode)
    {
        public override void Start() => End().Forget();

        private async Task End()
        {
            await Page.OpenAsync<EmptyPage>();
            OnComplete();
        }
    }

    public static PhonePage Phone => BasePage.GetPage<PhonePage>()!;

    public static EpisodeConfig StoryOf(string id) => EpisodeStorage.FindConfig(id)!;
    public static PhoneListItem Row(Person person) => (PhoneListItem)Phone.FindViewByPerson(person)!;
    /// <summary>
    /// OfType skips list items of other types, so an index here counts episode cards only.
    /// </summary>
    public static EpisodeListElementAdapter[] Cards(Person person) => [.. Row(person).EpisodesList.Items.OfType<EpisodeListElementAdapter>()];

    /// <summary>Installs the stories: Troy has a free chat, Zudo's next part costs 15 stars, Brad's story needs level 12, and Kris has
    /// none.</summary>
    public static void Install()
    {
        // A fragment without outer braces, because the table rows below wrap each story's settings
        // in their own.
        const string Prize = """ "_choicesReward": { "_type": "Pie", "_level": 4 }, "_slices": [{}] """;
        (Person Person, string Id, string Settings)[] stories =
        [
            (Person.Zudo, Completed, Prize), (Person.Zudo, RewardWaiting, Prize),
            (Person.Zudo, Begun, """ "_slices": [{ "RequiredStars": 3 }, { "RequiredStars": 15 }, { "RequiredStars": 20 }] """), (Person.Zudo, Later, Prize),
            (Person.Brad, ChoicesLeft, Prize), (Person.Brad, AboveLevel, """ "_requiredLevel": 12, "_slices": [{}] """),
            (Person.Troy, ChatRead, """ "_slices": [{}] """), (Person.Troy, ChatNext, """ "_slices": [{}] """), (Person.Troy, ChatLater, """ "_slices": [{}] """),
        ];
        foreach (var (person, id, _) in stories)
        {
            var story = TrialStory.Of(static episode => [new InstantStage(episode)], id);
            Json.Overwrite(story, $$"""{ "_person": "{{person}}", "_isEpisode": {{(person == Person.Troy ? "false" : "true")}} }""");
            // Troy's chats and the Completed story are left without banner references.
            if (person != Person.Troy && id != Completed)
                Json.Overwrite(story, """{ "_bannerReference": "Stills/1_1/Banner", "_bannerBlurredReference": "Stills/1_1/BannerBlurred" }""");
            ((List<EpisodeConfig>)EpisodeStorage.EpisodeList).Add(story);
        }
        EpisodeConfigs.Instance.FromJson(Table("_configs", stories.Select(static story => $$"""["{{story.Id}}", { {{story.Settings}} }]""")));
        // GroupBy keeps the order of the array above, so Zudo's list reads Completed,
        // RewardWaiting, Begun, Later. Moving an entry there moves it in the person's list.
        PersonEpisodesConfig.Instance.FromJson(Table("_episodes", stories.GroupBy(static story => story.Person, static story => $"\"{story.Id}\"")
            .Select(static ids => $"""["{ids.Key}", [{string.Join(',', ids)}]]""")));

        static string Table(string name, IEnumerable<string> rows) => $$"""{ "{{name}}": { "_dictionary": [{{string.Join(',', rows)}}] } }""";
    }

    public static void PlayAhead()
    {
        foreach (var person in new[] { Person.Brad, Person.Troy, Person.Kris })
            person.Unlock();
        // The number is how many of 9 choices count as seen: ChoicesLeft gets choices 0 to 3 and
        // so has 5 left, while ChatRead is completed with none seen.
        foreach (var (id, seen) in new[] { (Completed, 9), (RewardWaiting, 9), (ChoicesLeft, 4), (ChatRead, 0) })
        {
            NarrativeDataManager.SetEpisodeChoicesAmount(StoryOf(id), 0, 9);
            for (var choice = 0; choice < seen; choice++)
                NarrativeDataManager.AddViewedEpisodeChoice(StoryOf(id), 0, choice);
            NarrativeDataManager.GetOrCreateStoryData(StoryOf(id)).IsCompleted = true;
        }
        // With slice 0 done, the next one is slice 1, whose price in Install is 15 stars.
        NarrativeDataManager.GetOrCreateStoryData(StoryOf(Begun)).CompletedSlices.Add(0);
        NarrativeDataManager.Init();
        // Completed and RewardWaiting have both seen 9 of 9; only this call sets them apart,
        // leaving the second one's prize uncollected.
        NarrativeDataManager.OnChoicesRewardCollected(Completed);
    }
}
