using Lumora.Story;

namespace Lumora.MiniGames;

/// <summary>The settings of a stage with a mini-game. They name the game's template, which is loaded with them.</summary>
public abstract class BaseMiniGameStageData<TMiniGame> : BaseStageData where TMiniGame : BaseMiniGame
{
    [Stored] private TMiniGame? _level;

    public TMiniGame? Level => _level;
}
