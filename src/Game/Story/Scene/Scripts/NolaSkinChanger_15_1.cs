using Lumora.Heroine;

namespace Lumora.Story;

/// <summary>Does Nola's hair to match her outfit, at one of her events. From then on the player can buy the hairstyle.</summary>
[Needs(typeof(NolaStageAnimation))]
public sealed class NolaSkinChanger_15_1 : Component
{
    [Stored] private string _event = "";

    private BaseEpisodeScene _scene = null!;

    protected override void OnWake()
    {
        _scene = GetInParents<BaseEpisodeScene>() ?? throw new InvalidOperationException($"{Name} stands on no episode's scene");
        Get<NolaStageAnimation>()!.SkeletonEvent += OnNolaSkeletonEvent;
    }

    private void OnNolaSkeletonEvent(string eventName)
    {
        var look = SkinModificationBuilder.Current;
        if (eventName != _event || _scene.Episode is not { } story || story.GetAdditionTo(look) is not { } hair)
            return;
        hair.ApplyTo(look);
        Get<NolaStageAnimation>()!.NolaView.SetSkin(look, useHeadVfx: true).Forget();
        LevelRewards.Current?.Add(new UnlockSkinReward(hair.Items));
        // With this mark, a later slice does Nola's hair by itself.
        NarrativeDataManager.SetAdditionalSkin(story);
    }
}
