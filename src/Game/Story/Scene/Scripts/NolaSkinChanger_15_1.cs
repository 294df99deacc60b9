using Lumora.Heroine;

namespace Lumora.Story;

/// <summary>At one of the heroine's events, does her hair to match the outfit that she chose. The hairstyle is hers to buy from then on.</summary>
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
        // A later slice does her hair by itself.
        NarrativeDataManager.SetAdditionalSkin(story);
    }
}
