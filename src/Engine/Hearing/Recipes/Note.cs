namespace Engine;

/// <summary>One note of a recipe. Its times are in seconds from the start of the sound. Its pitch counts semitones, and 69 is A4.</summary>
internal readonly record struct Note(VoiceRecipe Voice, double At, double Hold, float Pitch, float Strength, float Pan)
{
    public double End
    {
        get
        {
            var ringing = Voice.Attack + Voice.Fading;
            var released = Hold + (Voice.Release ?? ringing);
            return At + (Voice.Sustain > 0 ? released : Math.Min(ringing, released));
        }
    }
}
