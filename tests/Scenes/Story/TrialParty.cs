using Lumora.House;
using Lumora.MiniGames;
using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>A room in which Nola can be dressed.</summary>
public sealed class TrialPartyScene : DefaultEpisodeScene
{
    public override void InitObjects(int stageIndex)
    {
        base.InitObjects(stageIndex);
        PickOutfitMiniGame.SetupNola(Nola!.NolaView);
        PickOutfitMiniGame.SetupEpisode(this);
    }
}

public static class TrialParty
{
    /// <summary>Loads the room. It is in no catalogue, so the story's own loader cannot find it.</summary>
    private sealed class ArrivalStage(EpisodeConfig episode) : BaseStage(episode)
    {
        private TrialPartyScene? _scene;

        public override void Start() => Follow(Play());

        public override void Unload()
        {
            if (_scene == null)
                return;
            _scene.Unload();
            _scene.Object.Destroy();
        }

        private async Task Play()
        {
            HouseManager.Unload();
            _scene = Resources.Load<SceneObject>("Trials/Party/Scene")!.Copy().Get<TrialPartyScene>()!;
            await _scene.Preload();
            _scene.Init(Episode, BaseEpisodeScene.FromTheStart);
            await Page.OpenAsync<EmptyPage>();
            OnComplete();
        }
    }

    /// <summary>A story that has nothing but the outfit game.</summary>
    public static EpisodeConfig Story => TrialStory.Of(
        static episode => [new ArrivalStage(episode), new PickOutfitStage(episode, Resources.Load<PickOutfitStageData>("MiniGames/PickOutfit/PartyStage")!)], "Party");

    /// <summary>Goes past the goal panel, and is done when the first looks can be picked.</summary>
    public static async Task<PickOutfitMiniGame> BeginDressing(this Player player)
    {
        await Wait.Until(static () => Scene.FindFirst<PickOutfitMiniGame>() != null, Game.Running);
        var game = Scene.FindFirst<PickOutfitMiniGame>()!;
        while (!game.PickOutfitPanel.IsShowed)
        {
            if (!game.IsStarted)
                await player.Tap(new Vector2(300, 500));
            await Wait.Seconds(0.1, Game.Running);
        }
        await Wait.Until(static () => Scene.FindFirst<Blocker>() == null, Game.Running);
        return game;
    }

    /// <summary>Picks a look, and is done when the next ones can be picked or none is left.</summary>
    public static async Task PickLook(this Player player, PickOutfitMiniGame game, int index)
    {
        await player.Tap(Player.PlaceOf(game.PickOutfitPanel.Items[index].Object));
        await Wait.Until(() => (!game.PickOutfitPanel.IsBlockerShowed || game.ConfirmOutfitPanel.IsShowed) && Scene.FindFirst<Blocker>() == null, Game.Running);
    }
}
