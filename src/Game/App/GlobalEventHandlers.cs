using Lumora.Tutorials;

namespace Lumora;

/// <summary>Shows a small sparkle wherever the player touches a control.</summary>
public static class GlobalEventHandlers
{
    private const float TapDepth = -49;
    private const float TapTime = 0.6f;

    /// <summary>Whether touches show a sparkle. The board switches it off, because there every touch has an effect of its own.</summary>
    public static bool IsEnabled { get; set; } = true;

    /// <summary>Begins to listen for touches. It is called right after the first scene has loaded.</summary>
    public static void Initialize()
    {
        InputManager.Down += OnDown;
        // The effect stands just behind the hand that points in a lesson.
        TutorialHandView.DoPush += static hand => PlayTapFx(hand.Object.Layer, hand.Transform.Position + 0.1f * Vector3.UnitZ);
    }

    public static void PlayTapFx(int layer, Vector3 position) =>
        FxManager.GetAndPlay(Effects.Other.TapPlain, null, position)?.SetLayer(layer).ReleaseAfter(TapTime);

    private static void OnDown(RawInputData input)
    {
        if (IsEnabled && input.Controls is [Component first, ..])
            PlayTapFx(first.Object.Layer, input.Point.WorldPosition with { Z = TapDepth });
    }
}
