using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Protocol.PetsCollections;

namespace HoardQuest.Game.PetsCollections;

/// <summary>Keeps one living figure of each pet. Every screen that shows the pet mirrors that one.</summary>
public sealed class PetCameraRenderTextureManager(Stage stage, Live<IPetsModel> petsModel)
{
    private readonly Dictionary<string, Figure> _figures = [];

    /// <summary>Wakes the pets of whoever has signed in, or lets them sleep.</summary>
    public void Init()
    {
        foreach (var (id, figure) in _figures)
        {
            figure.Player.Play(ClipOf(id));
        }
    }

    /// <summary>The pet's figure, which is made when a screen first asks for it.</summary>
    public Figure GetPet(string id)
    {
        if (!_figures.TryGetValue(id, out var figure))
        {
            _figures[id] = figure = stage.Permanent.Add(new Figure(new FigureId($"pet/{id}")) { Clip = ClipOf(id), Visible = false });
        }

        return figure;
    }

    private string ClipOf(string id) =>
        petsModel.Value.Pets.FirstOrDefault(pet => pet.ID == id) is { PetStatus.CurrentValue: PetStatus.Active } ? "idle" : "sleep";
}
