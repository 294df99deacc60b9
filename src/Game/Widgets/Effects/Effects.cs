/*
 * Gathers effect names as compile-time strings, and effect groups as instances that all users
 * share.
 */
namespace Lumora;

/// <summary>The names of the effects that code takes from <see cref="FxManager"/>. They are those of the asset "FXs".</summary>
public static class Effects
{
    public static class Other
    {
        /// <summary>
        /// The value is the identifier itself, here "TapPlain", so renaming a constant also changes
        /// the name that is looked up, and the asset must change with it.
        /// </summary>
        public const string TapPlain = nameof(TapPlain);
        public const string FlightImage = nameof(FlightImage);
        public const string FlightFollowers = nameof(FlightFollowers);
        public const string FlightRatingStars = nameof(FlightRatingStars);
        public const string Flying_Currency_Universal = nameof(Flying_Currency_Universal);
        public const string FlightExp = nameof(FlightExp);
        public const string EpisodeRewindVignette = nameof(EpisodeRewindVignette);
        public const string CustomerTaskCompleteVFX = nameof(CustomerTaskCompleteVFX);
        public const string CustomerTaskCompleteVFXBBQ = nameof(CustomerTaskCompleteVFXBBQ);
    }
}

public static class EffectGroups
{
    /// <summary>
    /// The name comes from this field, not from the class of constants above, so the two can be
    /// renamed separately.
    /// </summary>
    public static readonly EffectGroup Other = new() { Name = nameof(Other) };
    public static readonly EffectGroup Girl = new() { Name = nameof(Girl) };
}
