using Lumora.Data;
using Lumora.Heroine;
using Lumora.Tutorials;

namespace Lumora.Story;

/// <summary>Closes the party. A new player wakes up in her own clothes.</summary>
public sealed class IntroStage4(EpisodeConfig episode) : BaseStage(episode)
{
    public override void Start()
    {
        if (!TutorialController.IsStepCompleted(TutorialId.IntroCartoonStory2))
        {
            var own = SkinManager.SetData(ConstantsConfig.DefaultSkinId);
            SkinDataManager.UseSkin(own);
            // What she has put on for the party is paid when the story ends, and would dress her in it once more.
            LevelRewards.Current!.Add(new UseSkinReward(own.Items));
        }
        OnComplete();
    }
}
