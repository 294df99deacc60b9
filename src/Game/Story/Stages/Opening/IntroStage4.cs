using Lumora.Data;
using Lumora.Heroine;
using Lumora.Tutorials;

namespace Lumora.Story;

/// <summary>The last stage of the episode at the party. For a new player it puts Nola's own clothes back on her.</summary>
public sealed class IntroStage4(EpisodeConfig episode) : BaseStage(episode)
{
    public override void Start()
    {
        if (!TutorialController.IsStepCompleted(TutorialId.IntroCartoonStory2))
        {
            var own = SkinManager.SetData(ConstantsConfig.DefaultSkinId);
            SkinDataManager.UseSkin(own);
            // The outfit from the party is granted when the story ends, and would be put on Nola once more.
            LevelRewards.Current!.Add(new UseSkinReward(own.Items));
        }
        OnComplete();
    }
}
