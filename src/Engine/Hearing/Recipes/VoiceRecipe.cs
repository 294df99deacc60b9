namespace Engine;

/// <summary>One instrument of a sound, and what it plays.</summary>
internal sealed class VoiceRecipe
{
    /// <summary>
    /// The notes that are played once, such as "C5 E5:2 . G5+C6!:3" with lengths in steps, rests, chords, accents "!" and soft notes "?".
    /// </summary>
    public string Notes = "";
    /// <summary>The pattern that is played again and again: steps of the bar's chord ("1 5 8 5"), notes, or "x" for the voice's own tone.</summary>
    public string Pattern = "";
    /// <summary>The first and the last bar of the pattern.</summary>
    public int[]? Bars;
    /// <summary>The beat at which the voice begins.</summary>
    public float At;
    /// <summary>The length of a step in beats.</summary>
    public float Step = 1;
    public string Tone = "C4";
    /// <summary>The lowest note that the root of a chord can have.</summary>
    public string Low = "C3";
    /// <summary>Whether all steps of a chord lie within an octave above <see cref="Low"/>, so that chords change with small moves.</summary>
    public bool Close;
    public float Up;
    /// <summary>The seconds by which notes may come late. They then differ in strength as well, so that it sounds played.</summary>
    public float Loose;
    /// <summary>The seconds between the notes of a chord.</summary>
    public float Strum;

    public Wave Wave;
    /// <summary>The partials of a sine: for each its ratio, its level and, as a share of the decay, how long it rings.</summary>
    public float[][] Partials = [[1, 1, 1]];
    /// <summary>The frequency modulation of a sine: its ratio, its strength, and the seconds in which it fades.</summary>
    public float[]? Fm;
    public float Attack = 0.002f;
    /// <summary>The seconds until the tone has faded to a thousandth.</summary>
    public float Decay = 0.5f;
    /// <summary>A factor of the decay, which makes all voices of an instrument fade slower or faster.</summary>
    public float Ring = 1;
    public float Sustain;
    /// <summary>The seconds in which the tone fades after the note's end. Without them the note rings on.</summary>
    public float? Release;
    /// <summary>The semitones by which the tone is off at the start, and the seconds in which it arrives.</summary>
    public float[]? Bend;
    /// <summary>The number of swings in a second, and their height in cents.</summary>
    public float[]? Vibrato;
    public FilterRecipe? Filter;
    /// <summary>The cents between a copy on the left and one on the right.</summary>
    public float Detune;
    public float Pan;
    /// <summary>How far to the sides single notes may lie, from 0 to 1.</summary>
    public float Spread;
    public float Volume = 1;
    /// <summary>The share of the sound that goes into the room.</summary>
    public float Send;
    /// <summary>Whether music becomes quieter while the notes sound.</summary>
    public bool Leads;

    public float Fading => Decay * Ring;
}

internal enum Wave { Sine, Triangle, Saw, Square, Noise, Pluck }
