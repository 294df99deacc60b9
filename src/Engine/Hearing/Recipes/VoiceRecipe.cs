namespace Engine;

/// <summary>One instrument and what it plays.</summary>
internal sealed class VoiceRecipe
{
    /// <summary>Played once: "C5 E5:2 . G5+C6!:3" with lengths in steps, rests, chords, accents "!" and soft notes "?".</summary>
    public string Notes = "";
    /// <summary>Played again and again: steps of the bar's chord ("1 5 8 5"), notes, or "x" for the voice's own tone.</summary>
    public string Pattern = "";
    /// <summary>First and last bar of the pattern.</summary>
    public int[]? Bars;
    /// <summary>The beat at which it begins.</summary>
    public float At;
    /// <summary>Beats.</summary>
    public float Step = 1;
    public string Tone = "C4";
    /// <summary>The chord's root lies here or above.</summary>
    public string Low = "C3";
    /// <summary>All steps of the chord lie within an octave above <see cref="Low"/>, so chords change with small moves.</summary>
    public bool Close;
    public float Up;
    /// <summary>Seconds by which notes may come late and differ in strength, so that it sounds played.</summary>
    public float Loose;
    /// <summary>Seconds between the notes of a chord.</summary>
    public float Strum;

    public Wave Wave;
    /// <summary>For sines: ratio, level and, as a share of the decay, how long it rings.</summary>
    public float[][] Partials = [[1, 1, 1]];
    /// <summary>Ratio, strength and the seconds in which it fades.</summary>
    public float[]? Fm;
    public float Attack = 0.002f;
    /// <summary>Seconds until it has faded to a thousandth.</summary>
    public float Decay = 0.5f;
    /// <summary>Makes all voices of an instrument fade slower or faster.</summary>
    public float Ring = 1;
    public float Sustain;
    /// <summary>The same after the note's end. Without it the note rings on.</summary>
    public float? Release;
    /// <summary>Semitones off at the start, and the seconds in which the tone arrives.</summary>
    public float[]? Bend;
    /// <summary>Times a second, and cents.</summary>
    public float[]? Vibrato;
    public FilterRecipe? Filter;
    /// <summary>Cents between a copy on the left and one on the right.</summary>
    public float Detune;
    public float Pan;
    /// <summary>How far to the sides single notes may lie.</summary>
    public float Spread;
    public float Volume = 1;
    /// <summary>The share that goes into the room.</summary>
    public float Send;
    /// <summary>Music steps back while its notes sound.</summary>
    public bool Leads;

    public float Fading => Decay * Ring;
}

internal enum Wave { Sine, Triangle, Saw, Square, Noise, Pluck }
