namespace HoardQuest.Engine.Drawing;

/// <summary>The name of a picture, such as "window/panel".</summary>
public readonly record struct PictureId(string Name)
{
    public static implicit operator PictureId(string name) => new(name);

    public override string ToString() => Name;
}

/// <summary>The name of a picture with parts that move.</summary>
public readonly record struct FigureId(string Name)
{
    public static implicit operator FigureId(string name) => new(name);

    public override string ToString() => Name;
}

/// <summary>How much of a picture's edges keeps its size when the picture is stretched, in picture pixels.</summary>
public readonly record struct Margins(float Left, float Top, float Right, float Bottom);
