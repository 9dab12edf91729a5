/*
 * Answers requests for pictures with fixed values: a Sprite from here has an empty name and zero
 * sizes, and neither a texture nor a figure comes with it.
 */
using Microsoft.Xna.Framework; using Microsoft.Xna.Framework.Graphics;
namespace HoardQuest.Engine.Drawing;
public readonly record struct PictureId(string Name) { public static implicit operator PictureId(string n) => new(n); }
public readonly record struct FigureId(string Name);
public readonly record struct Margins(float Left, float Top, float Right, float Bottom);
public sealed class Sprite { public string Name => ""; public Vector2 Size { get; } public Rectangle Trim { get; } public Margins Slice { get; } public Vector4 Uv { get; } }
/// <summary>
/// Get doesn't look at the id: each call makes a new Sprite, so equal names give different objects.
/// </summary>
public sealed class PictureStore { public Sprite Get(PictureId id) => new(); public FigureData GetFigure(FigureId id) => null!; public Texture2D? TextureFor(Sprite s) => null; }
