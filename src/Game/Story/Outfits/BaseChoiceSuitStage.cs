using Lumora.Heroine;
using Lumora.House;
using Lumora.Online;

namespace Lumora.Story;

/// <summary>The stage in which the player dresses Nola for the episode in one of three outfits. None of them is wrong.</summary>
public abstract class BaseChoiceSuitStage(EpisodeConfig episode, ChoiceSuitStageData data) : BaseStage<ChoiceSuitStageData>(episode, data)
{
    private const int Cards = 3;

    private CancellationTokenRegistration _leaving;

    /// <summary>Whether the episode has enough outfits to choose from. Otherwise the stage is passed over.</summary>
    public bool HasChoice => Episode.ChoiceSuitSkinDataset.Count >= Cards;

    protected virtual BaseNolaView? Nola => HouseManager.Girl.NolaView;

    public override void Init()
    {
        foreach (var set in Episode.ChoiceSuitSkinDataset)
            LevelRewards.Current?.Add(new UnlockSkinReward(set.Items));
    }

    public override void Start()
    {
        if (HasChoice)
        {
            EpisodeAnalytics.ChoiceSuitStarted(Episode);
            Follow(IntroAnimation());
            return;
        }
        Log.Error($"{Episode.Id} has {Episode.ChoiceSuitSkinDataset.Count} outfits to choose from, not {Cards}");
        OnComplete();
    }

    protected virtual Task IntroAnimation() => ShowChoicesPage();

    protected virtual Task ShowChoicesPage()
    {
        ChoiceSkinPage.SkinEquipped += OnSelected;
        _leaving = Episode.WhileLoaded.Register(OnLeft);
        return Page.OpenAsync<ChoiceSkinPage>(new ChoiceSkinPage.ChoicesSkinPageParam { Options = [.. Episode.ChoiceSuitSkinDataset.Take(Cards)], Nola = Nola });
    }

    protected virtual Task HappyReaction() => Nola?.HappyReaction(toIdle: false) ?? Task.CompletedTask;

    private void OnLeft()
    {
        ChoiceSkinPage.SkinEquipped -= OnSelected;
        SkinModificationBuilder.ResetCurrent();
    }

    private void OnSelected(SkinSetData set)
    {
        ChoiceSkinPage.SkinEquipped -= OnSelected;
        _leaving.Dispose();
        NarrativeDataManager.SetSkinId(Episode, set.Skin);
        var position = Episode.ChoiceSuitSkinDataset.TakeWhile(other => other != set).Count();
        if (BasePage.GetPage<ChoiceSkinPage>()?.Panel.OptionButtons.ElementAtOrDefault(position) is { } card)
            EpisodeAnalytics.ChoiceSuitSelected(Episode, position, card.Data.IsAd);
        LevelRewards.Current?.Add(new UseSkinReward(set.Items));
        Follow(Rejoice());
    }

    private async Task Rejoice()
    {
        var run = Episode.WhileLoaded;
        BlockerManager.Show();
        try
        {
            BasePage.GetPage<ChoiceSkinPage>()!.DoHideUI().Forget();
            // The page starts a reaction of its own in this frame, which would end the one of this stage.
            await Wait.NextFrame(run);
            await HappyReaction().WaitAsync(run);
        }
        finally
        {
            BlockerManager.Hide();
        }
        OnComplete();
    }
}
