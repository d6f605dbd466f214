/*
 * Makes rendering known to the engine: RegisterRender runs the registrations of pictures and
 * materials, registers the component types from cameras to particle systems, and adds DrawFrame to
 * the render pass.
 */
#include "engine/loop/passes.h"
#include "engine/render/camera.h"
#include "engine/render/drawing.h"
#include "engine/render/particles.h"

namespace engine {

void RegisterPictures();
void RegisterMaterials();

void RegisterRender() {
    RegisterPictures();
    RegisterMaterials();
    ComponentType::Register<Camera>();
    ComponentType::Register<SunLight>();
    ComponentType::Register<Sky>();
    ComponentType::Register<MeshRenderer>();
    ComponentType::Register<SkinnedMeshRenderer>();
    ComponentType::Register<SpriteRenderer>();
    ComponentType::Register<LineRenderer>();
    ComponentType::Register<ParticleSystem>();
    AddPass(Pass::Render, DrawFrame);
}

}   // namespace engine
