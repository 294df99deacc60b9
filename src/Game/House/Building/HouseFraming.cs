namespace Lumora.House;

/// <summary>How far the house rises under a page, so that the page's controls leave Nola free from head to foot.</summary>
/// <param name="TabletStature">Nola's height where the screen is too low for her, as a factor of her usual one.</param>
/// <param name="PhoneStature">Nola's height on all higher screens, as a factor of her usual one.</param>
/// <param name="FollowsEdge">Whether the house rises less on a screen higher than 9:16, by as much as the lower edge lies lower.</param>
public sealed record HouseFraming(float PhoneLift, float TabletLift, float TabletStature = 1, float PhoneStature = 1, bool FollowsEdge = false)
{
    private const float PhoneHalfHeight = 128 / 9f;

    public static HouseFraming Centred { get; } = new(0, 0);
    public static HouseFraming AboveMenu { get; } = new(0, 1.9f, 0.88f);
    /// <summary>Brings Nola's face to where a story's close-up looks, and so near that it fills the screen.</summary>
    public static HouseFraming CloseUp { get; } = new(2.1f, 3.7f, 1.05f, 1.22f);
    public static HouseFraming AboveSalon { get; } = new(5.3f, 8.75f, 0.7f);
    public static HouseFraming AboveTrends { get; } = new(2.8f, 5.4f, 0.62f, PhoneStature: 0.893f, FollowsEdge: true);

    public float Lift => Math.Max(0, float.Lerp(PhoneLift, TabletLift, LowScreen.Share) - (FollowsEdge ? Math.Max(0, RoomView.HalfScreenHeight - PhoneHalfHeight) : 0));
    public float Stature => float.Lerp(PhoneStature, TabletStature, LowScreen.Share);
}
