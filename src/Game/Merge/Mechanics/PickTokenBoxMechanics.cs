namespace Lumora.Merge;

/// <summary>Shows the boxes that offer a choice.</summary>
public sealed class PickTokenBoxMechanics : BaseMergeMechanic
{
    public override void Init(GameContainer gameContainer)
    {
        base.Init(gameContainer);
        Game.RegisterTokenFactory<PickTokenBoxModifier, TokenPickTokenBox>("TokenPickTokenBox");
    }
}
