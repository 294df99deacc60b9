using Lumora.Story;

namespace Lumora.MiniGames;

/// <summary>Names the template of a stage's game, which travels with it.</summary>
public abstract class BaseMiniGameStageData<TMiniGame> : BaseStageData where TMiniGame : BaseMiniGame
{
    [Stored] private TMiniGame? _level;

    public TMiniGame? Level => _level;
}
