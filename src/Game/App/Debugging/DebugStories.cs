using Lumora.Story;

namespace Lumora;

/// <summary>Lets testers start the stories that the phone does not list: those of the opening, with the party whole and in its two halves, and the
/// additional ones.</summary>
public static class DebugStories
{
    private static int _chosen;

    public static string Chosen => Story.Id;

    private static EpisodeConfig Story => All[_chosen % All.Count];

    private static List<EpisodeConfig> All =>
    [
        EpisodeStorage.Episode_0_2!, EpisodeStorage.Episode_0_1!, EpisodeStorage.Episode_0_1_1!, EpisodeStorage.Episode_0_1_2!, .. EpisodeStorage.AdditionalStories,
    ];

    public static void ChooseNext() => _chosen++;
    public static void Play() => StoryManager.RunStory(Story, -1);
}
