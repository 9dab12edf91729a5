using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Text;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.TutorialPages.Slot;

/// <summary>A spin whose outcome the lesson chooses.</summary>
/// <param name="Outcome">What the reels show, such as three stones or a single coin.</param>
/// <param name="Message">Explains the symbols; what they bring waits until the player has read it.</param>
/// <param name="Mood">How the pathfinder takes it.</param>
public sealed record ScriptedSpin(SlotType Outcome, TextKey? Message = null, PictureId? Mood = null);
