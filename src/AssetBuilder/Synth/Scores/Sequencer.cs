using HoardQuest.AssetBuilder.Synth.Blocks;

namespace HoardQuest.AssetBuilder.Synth.Scores;

/// <summary>Turns the words of a recipe into timed notes.</summary>
public sealed class Sequencer(Recipe recipe, int take, Dice dice)
{
    private readonly List<(Voice Voice, Note Note)> _played = [];

    public IReadOnlyList<(Voice Voice, Note Note)> Play()
    {
        foreach (var run in recipe.Runs)
        {
            PlayRun(run);
        }

        int bar = 0;
        foreach (string name in recipe.Form)
        {
            var part = recipe.Parts[name];
            foreach (var line in part.Lines)
            {
                PlayLine(line, part, bar);
            }

            bar += part.Bars;
        }
        return _played;
    }

    private void PlayRun(Run run)
    {
        double time = run.At;
        for (int i = 0; i < run.Words.Length; i++)
        {
            double along = run.Words.Length == 1 ? 0 : (double)i / (run.Words.Length - 1);
            double step = run.Every.At(along);
            double length = step * (1 + run.Words.Skip(i + 1).TakeWhile(word => word == "-").Count());
            Sound(run.Voice, run.Words[i], null, time, length, run.Force.At(along));
            time += step;
        }
    }

    private void PlayLine(Line line, Part part, int firstBar)
    {
        var words = new List<(string Word, double At, double Length, Chord? Chord)>();
        for (int bar = 0; bar < part.Bars; bar++)
        {
            string[] bars = line.Bars[bar % line.Bars.Count];
            var chords = part.Chords.Count == 0 ? [] : part.Chords[bar % part.Chords.Count];
            for (int i = 0; i < bars.Length; i++)
            {
                double along = (double)i / bars.Length;
                var chord = chords.Length == 0 ? null : chords[(int)(along * chords.Length)];
                words.Add((bars[i], bar + along, 1.0 / bars.Length, chord));
            }
        }

        for (int i = 0; i < words.Count; i++)
        {
            var (word, at, length, chord) = words[i];
            for (int next = i + 1; next < words.Count && words[next].Word == "-"; next++)
            {
                length += words[next].Length;
            }

            double start = Seconds(firstBar + at);
            Sound(line.Voice, word, chord, start, Seconds(firstBar + at + length) - start, Weight(at));
        }
    }

    /// <summary>How hard a note is played: a little harder on the first beat of a bar, softer between the beats.</summary>
    private double Weight(double bars)
    {
        double beats = bars * recipe.Beats;
        bool onBeat = Math.Abs(beats - Math.Round(beats)) < 1e-6;
        return !onBeat ? 0.64 : Math.Round(beats) % recipe.Beats == 0 ? 0.76 : 0.7;
    }

    /// <summary>When a place in the bars is heard: the swing delays what stands between two beats.</summary>
    private double Seconds(double bars)
    {
        double beats = bars * recipe.Beats;
        double beat = Math.Floor(beats + 1e-9);
        double off = Math.Max(0, beats - beat);
        double swung = off < 0.5 ? off * 2 * recipe.Swing : recipe.Swing + (off - 0.5) * 2 * (1 - recipe.Swing);
        return (beat + swung) * 60 / recipe.Tempo;
    }

    private void Sound(Voice voice, string word, Chord? chord, double start, double length, double force)
    {
        if (word is "." or "-")
        {
            return;
        }

        string[] choices = word.Split('/');
        string tones = choices[take % choices.Length];
        if (tones.EndsWith('!') || tones.EndsWith('?'))
        {
            force *= tones.EndsWith('!') ? 1.35 : 0.6;
            tones = tones[..^1];
        }
        force = Math.Min(1, force * dice.Between(1 - 4 * voice.Loose, 1 + 4 * voice.Loose));
        start = Math.Max(0, start + dice.Between(-voice.Loose, voice.Loose));

        int count = 0;
        foreach (string tone in tones.Split('+'))
        {
            double late = voice.Strum * count++;
            _played.Add((voice, new Note(start + late, length - late, PitchOf(tone, voice, chord), force)));
        }
    }

    private double PitchOf(string tone, Voice voice, Chord? chord)
    {
        if (tone == "x")
        {
            return voice.Own;
        }

        if (Pitch.TryParse(tone, out double pitch))
        {
            return pitch;
        }

        if (chord is null)
        {
            throw Slip();
        }

        if (tone == "r")
        {
            return chord.BassTone(voice.Above);
        }

        return int.TryParse(tone, out int count) && count > 0 ? chord.Tone(count, voice.Above) : throw Slip();

        FormatException Slip() => new($"{recipe.Name}, {voice.Name}: '{tone}' is neither a note nor a tone of a chord");
    }
}
