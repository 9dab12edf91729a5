using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Motion;

// Swings from side to side round a point of rest, where it begins and ends. Each swing follows from its number alone,
// so a shake of any length keeps no list and can be played from any moment.
internal sealed class Shaking(Vector3 strength, int swings, float randomness, bool fadeOut, int seed)
{
    public Vector3 At(float share)
    {
        float place = share * swings;
        int swing = (int)place;
        float t = place - swing;
        return t == 0 ? Swing(swing) : Vector3.SmoothStep(Swing(swing), Swing(swing + 1), t);
    }

    private Vector3 Swing(int number)
    {
        if (number <= 0 || number >= swings)
        {
            return Vector3.Zero;
        }

        float stray = Noise(number) * randomness;
        (float sin, float cos) = MathF.SinCos(MathHelper.ToRadians(Noise(0) * 180 + number * 180 + stray));
        float side = number % 2 == 0 ? -1 : 1;
        Vector3 direction = new(cos, sin, side * (1 - MathF.Abs(stray) / 180));
        float fade = fadeOut ? (float)(swings - number) / (swings - 1) : 1;
        return direction * strength * fade;
    }

    // From -1 to 1, and always the same for the same number.
    private float Noise(int number)
    {
        uint bits = (uint)(seed ^ (number * 0x2545F491));
        bits = (bits ^ (bits >> 15)) * 0x85EBCA6B;
        bits = (bits ^ (bits >> 13)) * 0xC2B2AE35;
        return (bits ^ (bits >> 16)) / (float)uint.MaxValue * 2 - 1;
    }
}
