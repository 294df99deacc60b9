using Lumora.Heroine;
using Lumora.Localization;

namespace Lumora.Story;

/// <summary>What a run has changed for the player: somebody new, a look, or how far she is now. Made as the run begins.</summary>
public sealed class StoryNews(EpisodeConfig story)
{
    private readonly Person _stranger = story.Config?.PersonToUnlock is { } person && !person.IsUnlocked() ? person : Person.Unknown;
    private readonly HashSet<SkinSetData> _owned = [.. story.ChoiceSuitSkinDataset.Where(static set => set.IsPurchased)];

    /// <summary>Whose face stands beside the words.</summary>
    public Person Person => IsContactNew ? _stranger : story.Person;
    /// <summary>The outfit that she took in it and did not own before. Its picture stands there instead.</summary>
    public SkinSetData? Look => !IsContactNew && story.GetSkin(NarrativeDataManager.GetSkinId(story)) is { IsPurchased: true } outfit && !_owned.Contains(outfit) ? outfit : null;

    public string Text
    {
        get
        {
            if (IsContactNew)
                return Texts.Page.StoryComplete.NewContact(_stranger.Name());
            if (Look != null)
                return Texts.Page.StoryComplete.NewLook;
            if (!story.IsFinishedOnce && story.SlicesCount > 1)
                return Texts.Page.StoryComplete.Parts(story.CompletedSliceCount, story.SlicesCount);
            var stories = story.Person.Config()?.Episodes ?? [];
            return stories.Count == 0 ? "" : Texts.Page.StoryComplete.Stories(stories.Count(static told => told.IsFinishedOnce), stories.Count);
        }
    }

    private bool IsContactNew => _stranger != Person.Unknown && _stranger.IsUnlocked();
}
